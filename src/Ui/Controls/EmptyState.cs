using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>A placeholder for an empty list: what it would contain, and how to get it.</summary>
public static class EmptyState
{
    /// <param name="picture">Null for text only.</param>
    /// <param name="textKey">Localization key; empty for only a title.</param>
    public static SceneObject Build(RectTransform place, Sprite? picture, string titleKey, string textKey = "")
    {
        var state = new SceneObject("empty") { place, new Column { Align = Align.Center, Spacing = 12 } };
        if (picture is not null)
            state.Add(new SceneObject("picture") { Place.Size(picture is Icon ? 96 : 320, picture is Icon ? 96 : 240), new Image { Sprite = picture, LineWidth = 1.4f } });
        state.Add(new SceneObject("title") { new Label { Role = Style.Headline with { Size = 46 }, Align = Align.Center, Wraps = true }, new Localized(titleKey) });
        if (textKey.Length > 0)
            state.Add(new SceneObject("text") { Place.Size(640), new Label { Role = Style.Body, Color = Style.SecondText, Align = Align.TopCenter, Wraps = true }, new Localized(textKey) });
        return state;
    }
}
