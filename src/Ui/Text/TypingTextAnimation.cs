using System.Text;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Reveals a text word by word, each preceded by a short flicker of random characters. Runs in real time.</summary>
public sealed class TypingTextAnimation : UiComponent
{
    // Without < and >, which begin and end tags.
    private const string RandomChars = "!@#$%^&*()-+=[]{};:'\"\\|,./?abcdefghijklmnopqrstuvwxyz";

    private readonly StringBuilder _currentText = new();
    private string? _fullText;
    private Routine? _typing;

    /// <summary>Seconds after each word.</summary>
    [Authored] public float TypingSpeed { get; set; } = .05f;

    /// <summary>Seconds of the flicker.</summary>
    [Authored] public float RandomCharactersSpeed { get; set; } = .01f;
    [Authored] public Color RandomCharColor { get; set; } = Style.QuietText;
    [Authored] public required Label Label { get; set; }

    /// <summary>An invisible label with the full text, which gives the layout its final size from the start.</summary>
    [Authored(Optional = true)] public Label? TransparentLabel { get; set; }

    /// <summary>Whether to animate the template's text, which is a localization key, from the start.</summary>
    [Authored] public bool PlayOnAwake { get; set; } = true;

    public bool IsFinished => _typing is null or { IsDone: true };

    public void Localize(string key, params object?[] substitutions)
    {
        _fullText = Locales.Localize(key, substitutions);
        if (TransparentLabel is { } spacer) spacer.Text = _fullText;
        PlayAnimation();
    }

    public void PlayAnimation()
    {
        if (!Object.ActiveInHierarchy) return;
        StopAnimation();
        Label.Text = "";
        _typing = StartRoutine(Type(_fullText ?? ""));
    }

    /// <summary>Stops the animation at the current text.</summary>
    public void StopAnimation()
    {
        _typing?.Stop();
        _typing = null;
    }

    /// <summary>Shows the whole text at once.</summary>
    public void Skip()
    {
        StopAnimation();
        Label.Text = _fullText ?? "";
    }

    protected override void OnWake()
    {
        Label.IsGrowing = true;
        if (TransparentLabel is { } spacer) spacer.IsGrowing = true;
        // A text that was set before the first wake is not a key.
        if (_fullText is null && PlayOnAwake) Localize(Label.Text);
        _fullText ??= Label.Text;
    }

    protected override void OnEnable() => PlayAnimation();

    private IEnumerator<Wait> Type(string text)
    {
        _currentText.Clear();
        foreach (var word in text.Split(' '))
        {
            if (word.Length > 0)
            {
                Label.Text = _currentText + GetRandomText(word.Length, RandomCharColor.ToHex());
                yield return Wait.RealSeconds(RandomCharactersSpeed);
            }
            _currentText.Append(word);
            Label.Text = _currentText.ToString();
            yield return Wait.RealSeconds(TypingSpeed);
            _currentText.Append(' ');
        }
        Label.Text = text;
    }

    private static string GetRandomText(int length, string hexColor)
    {
        var text = string.Create(length, 0, static (characters, _) =>
        {
            foreach (ref var character in characters) character = RandomChars[VisualRandom.Shared.Below(RandomChars.Length)];
        });
        return $"<color={hexColor}>{text}</color>";
    }
}
