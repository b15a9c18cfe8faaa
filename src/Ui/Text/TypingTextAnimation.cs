using System.Text;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Types a text word by word; each flickers for a moment before it can be read. Runs in real time.</summary>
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

    /// <summary>Invisible, with the whole text from the start: the layout has its final size at once.</summary>
    [Authored(Optional = true)] public Label? TransparentLabel { get; set; }

    /// <summary>Types what the template wrote into the label, which is a key.</summary>
    [Authored] public bool PlayOnAwake { get; set; } = true;

    public bool IsFinished => _typing is null or { IsDone: true };

    public void Localize(string key, params object?[] substitutions)
    {
        _fullText = Locales.Localize(key, substitutions);
        if (TransparentLabel is { } twin) twin.Text = _fullText;
        PlayAnimation();
    }

    public void PlayAnimation()
    {
        if (!Object.ActiveInHierarchy) return;
        StopAnimation();
        Label.Text = "";
        _typing = StartRoutine(Type(_fullText ?? ""));
    }

    /// <summary>The label keeps what it shows.</summary>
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
        if (TransparentLabel is { } twin) twin.IsGrowing = true;
        // A text that somebody set before the first wake is no key.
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
            foreach (ref var character in characters) character = RandomChars[Chance.Shared.Below(RandomChars.Length)];
        });
        return $"<color={hexColor}>{text}</color>";
    }
}
