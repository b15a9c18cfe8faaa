using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The rows of settings, link lists and popups. The caller passes in the controls that it updates and listens to:
/// <code>ListRows.Link(Place.Size(height: 84), Icon.Info, "lbl_set_help", help)</code>
/// </summary>
public static class ListRows
{
    private const float Side = 32, IconSize = 32;

    private static readonly BoxStyle FactBox = new()
    {
        Fill = Color.White.WithAlpha(.05f), Radius = 10, Edge = 1.5f, EdgeColor = Color.White.WithAlpha(.12f),
    };

    /// <summary>Opens a page in the browser or in the game. 84 high.</summary>
    public static SceneObject Link(RectTransform place, Sprite icon, string key, Button button, bool isInGame = false)
    {
        button.Role = Style.Row;
        return new(key)
        {
            place, button, Picture(icon), Text(key, Place.Fill(88, 0, 76), Style.RowTitle),
            new SceneObject("arrow") { Place.At(Side, 0, 28, 28, Align.MiddleRight), new Image { Sprite = isInGame ? Icon.Forward : Icon.Link, Color = Style.SecondText } },
        };
    }

    /// <summary>A value that is copied when the row is pressed. 104 high.</summary>
    public static SceneObject Copyable(RectTransform place, Sprite icon, string key, Label value, Button button)
    {
        button.Role = Style.Row;
        value.Role = Style.Detail;
        value.Color = Style.SecondText;
        value.Align = Align.MiddleLeft;
        value.Fit = TextFit.Shrink;
        value.HasMarkup = false;
        return new(key)
        {
            place, button, Picture(icon),
            new SceneObject("words") { Place.Fill(88, 0, 76), new Column { Stretches = true, Align = Align.MiddleLeft }, Text(key, Place.Size(), Style.RowTitle), new SceneObject("value") { value } },
            new SceneObject("copy") { Place.At(Side, 0, 28, 28, Align.MiddleRight), new Image { Sprite = Icon.Copy, Color = Style.SecondText } },
        };
    }

    /// <summary>One of several options, with a tick when it is selected. 104 high with details, 84 without.</summary>
    public static SceneObject Choice(RectTransform place, string key, string detailKey, Toggle toggle)
    {
        (toggle.Shape, toggle.Role) = (ToggleShape.Button, Style.Row);
        var tick = new SceneObject("tick", active: false)
        {
            Place.At(Side, 0, 36, 36, Align.MiddleRight), new Image { Sprite = Icon.Check, Color = Style.Go },
        };
        toggle.ShownOn = tick;
        return new(key) { place, toggle, Words(key, detailKey, Place.Fill(Side, 0, 84)), tick };
    }

    /// <summary>An on-off switch. 104 to 136 high.</summary>
    public static SceneObject Switch(RectTransform place, string key, string detailKey, Toggle toggle) => new(key)
    {
        place, new Panel(), Words(key, detailKey, Place.Fill(Side, 0, 160)),
        new SceneObject("switch") { Place.At(34, 0, 96, 48, Align.MiddleRight), toggle },
    };

    /// <summary>A switch with a volume slider below it. 196 high.</summary>
    public static SceneObject Volume(RectTransform place, string key, string detailKey, Toggle toggle, Slider slider, Label value)
    {
        (value.Role, value.Align) = (Style.MediumAmount, Align.MiddleRight);
        return new(key)
        {
            place, new Panel(), Words(key, detailKey, Place.Across(24, 76, Side, 160)),
            new SceneObject("switch") { Place.At(34, 34, 96, 48, Align.TopRight), toggle },
            new SceneObject("slider") { Place.Across(120, 48, 40, 142), slider },
            new SceneObject("value") { Place.At(Side, 120, 90, 48, Align.TopRight), value },
        };
    }

    /// <summary>An important fact that the player should know before answering. 88 high.</summary>
    public static SceneObject Fact(RectTransform place, Sprite icon, string key, Label value)
    {
        (value.Role, value.Align) = (Style.Figure, Align.MiddleRight);
        return new(key)
        {
            place, new Panel { Role = FactBox },
            new SceneObject("icon") { Place.At(28, 0, 32, 32, Align.MiddleLeft), new Image { Sprite = icon, Color = Style.Wait } },
            Text(key, Place.Fill(76, 0, 240), Style.Body, Style.SecondText),
            new SceneObject("value") { Place.At(28, 0, 400, 60, Align.MiddleRight), value },
        };
    }

    private static SceneObject Picture(Sprite icon) =>
        new("icon") { Place.At(Side, 0, IconSize, IconSize, Align.MiddleLeft), new Image { Sprite = icon } };

    private static SceneObject Words(string key, string detailKey, RectTransform place)
    {
        var words = new SceneObject("words")
        {
            place, new Column { Stretches = true, Align = Align.MiddleLeft },
            Text(key, Place.Size(), Style.RowTitle),
        };
        if (detailKey.Length > 0) words.Add(Text(detailKey, Place.Size(), Style.Detail, Style.SecondText));
        return words;
    }

    private static SceneObject Text(string key, RectTransform place, TextStyle role, Color? color = null) =>
        new("text") { place, new Label { Role = role, OwnColor = color }, new Localized(key) };
}
