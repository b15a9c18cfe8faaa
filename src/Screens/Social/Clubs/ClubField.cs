using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The input field for a text about a club. Above it stand its title or what is wrong, and how many characters are used.</summary>
public sealed class ClubField : UiComponent
{
    private const float Head = 34;

    private static readonly BoxStyle Wrong = new() { Radius = 10, Edge = 2.5f, EdgeColor = Style.Bad };

    private readonly Label _title = new() { Role = Style.Note, Fit = TextFit.Shrink };
    private readonly Label _counter = new() { Role = Style.Note, Color = Style.QuietText, Align = Align.MiddleRight };

    public string Key { get; private set; } = null!;
    public InputField Field { get; private set; } = null!;
    public SceneObject Edge { get; } = new("edge", active: false) { Place.Fill(), new Panel { Role = Wrong, CatchesPointer = false } };

    /// <param name="place">Includes the line above the field.</param>
    public SceneObject Build(RectTransform place, string key, int limit, string hint = "", bool hasManyLines = false, FieldContent content = FieldContent.Any)
    {
        Key = key;
        Field = new() { Limit = limit, IsMultiline = hasManyLines, Content = content };
        var field = new SceneObject("field") { Place.Fill(top: Head), Field, Edge };
        if (hint.Length > 0) field.Add(new PlaceholderText { Key = hint });
        return new(key)
        {
            place, this,
            new SceneObject("title") { Place.Across(0, 26, right: 72), _title, new Localized(key) },
            new SceneObject("count") { Place.At(0, 0, 68, 26, Align.TopRight), _counter },
            field,
        };
    }

    public void Set(string text)
    {
        Field.SetSilently(text);
        ShowError(null);
    }

    /// <param name="key">Localization key of the error; null for none.</param>
    public void ShowError(string? key)
    {
        _title.Localize(key ?? Key);
        _title.OwnColor = key is null ? Style.SecondText : Style.BadText;
        Edge.SetActive(key is not null);
        UpdateLengthCounter();
    }

    public void UpdateLengthCounter() => _counter.Text = $"{new System.Globalization.StringInfo(Field.Text).LengthInTextElements}/{Field.Limit}";

    protected override void OnWake() => Field.Changed += _ => ShowError(null);
}
