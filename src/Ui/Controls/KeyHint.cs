using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Labels for keys or gamepad buttons whose action has no visible button.</summary>
public static class KeyHint
{
    /// <summary>Keys that switch between the tiles of a row. 32 high, for the space above the row.</summary>
    /// <param name="step">Called with -1 or 1.</param>
    public static SceneObject PreviousNext(float x, float y, Action<int> step)
    {
        return new("keys") { Place.OnScreen(x, y, 200, 32), new Row { Spacing = 8 }, KeyFor("previous", "Q", Key.Q, PadButton.LeftShoulder, -1), KeyFor("next", "E", Key.E, PadButton.RightShoulder, 1) };

        SceneObject KeyFor(string name, string text, Key key, PadButton button, int by) => new(name)
        {
            new KeyLabel { Text = text, PadButton = button }, HiddenHotkey(key, button, () => step(by)),
        };
    }

    /// <summary>Adds keys without a label, for places where players try them anyway.</summary>
    public static SceneObject HiddenHotkey(Key key, PadButton button, Action press) => new($"{key}")
    {
        Place.At(0, 0, 0, 0), new Button { Role = Style.Bare, IsSkippedByKeys = true }.AddClick(press), new Hotkey { Key = key, PadButton = button },
    };

    /// <summary>Adds the keys that switch between the tabs of a screen.</summary>
    public static SceneObject ForTabs(ToggleGroup tabs) => new("tab keys")
    {
        Place.At(0, 0, 0, 0), HiddenHotkey(Key.Q, PadButton.LeftShoulder, () => tabs.Step(-1)), HiddenHotkey(Key.E, PadButton.RightShoulder, () => tabs.Step(1)),
    };

    /// <param name="text">Localization key of the action's name.</param>
    public static SceneObject Build(RectTransform place, string key, PadButton button, string text) => new("key")
    {
        place, new Row { Spacing = 12 },
        new SceneObject("name") { new KeyLabel { Text = key, PadButton = button } },
        new SceneObject("text") { new Label { Role = Style.Detail, Color = Style.SecondText }, new Localized(text) },
    };

    /// <summary>Builds a label at the right end of a button that the key also presses.</summary>
    public static SceneObject InsideButton(string key, PadButton button) => new("key")
    {
        Place.At(12, 0, 32, 32, Align.MiddleRight), new KeyLabel { Text = key, PadButton = button },
    };
}
