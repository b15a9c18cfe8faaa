using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Names keys, or a gamepad's buttons, that do something on a screen and belong to no button that one sees.</summary>
public static class KeyHint
{
    /// <summary>Leads from one tile of a row to its neighbours; 32 high, above the row.</summary>
    /// <param name="step">Gets -1 or 1.</param>
    public static SceneObject Neighbours(float x, float y, Action<int> step)
    {
        return new("keys") { Place.OnScreen(x, y, 200, 32), new Row { Spacing = 8 }, Way("previous", "Q", Key.Q, PadButton.LeftShoulder, -1), Way("next", "E", Key.E, PadButton.RightShoulder, 1) };

        SceneObject Way(string name, string text, Key key, PadButton button, int by) => new(name)
        {
            new KeyLabel { Text = text, PadButton = button }, Unnamed(key, button, () => step(by)),
        };
    }

    /// <summary>Only the keys themselves, where everybody tries them.</summary>
    public static SceneObject Unnamed(Key key, PadButton button, Action press) => new($"{key}")
    {
        Place.At(0, 0, 0, 0), new Button { Role = Style.Bare, IsSkippedByKeys = true }.AddClick(press), new Hotkey { Key = key, PadButton = button },
    };

    /// <param name="text">A key: what it does.</param>
    public static SceneObject Build(RectTransform place, string key, PadButton button, string text) => new("key")
    {
        place, new Row { Spacing = 12 },
        new SceneObject("name") { new KeyLabel { Text = key, PadButton = button } },
        new SceneObject("text") { new Label { Role = Style.Detail, Color = Style.SecondText }, new Localized(text) },
    };

    /// <summary>At the right of a button that the key presses, too.</summary>
    public static SceneObject Inside(string key, PadButton button) => new("key")
    {
        Place.At(12, 0, 32, 32, Align.MiddleRight), new KeyLabel { Text = key, PadButton = button },
    };
}
