using QVX.UI;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>All keys that the game names, a row for each device that a player may hold.</summary>
internal static class HintsPage
{
    private static readonly (string Name, PadMake? Pad)[] Devices =
        [("Keys", null), ("Xbox", PadMake.Xbox), ("PlayStation", PadMake.PlayStation), ("Nintendo", PadMake.Nintendo)];

    [Address("Gallery/Kit/Hints")]
    private static SceneObject[] Show() => Page("hints", [.. Devices.SelectMany(static (device, row) => Row(device.Name, device.Pad, 60 + 250 * row))]);

    private static IEnumerable<SceneObject> Row(string name, PadMake? pad, float y)
    {
        yield return Heading(64, y, name);
        RoundButton throttle = new() { Icon = Icon.Pedal, Text = "Throttle" };
        RoundButton shift = new() { Icon = Icon.Shift, Text = "Shift" };
        RoundButton nitro = new() { Icon = Icon.Nitro, Text = "Nitro", IsMain = false, Color = Style.Nitro };
        yield return Instrument(300, y, throttle, new() { Text = "Space", PadButton = PadButton.RightShoulder, IsTrigger = true, Button = throttle }, pad);
        yield return Instrument(500, y, shift, new() { Text = "Enter", PadButton = PadButton.South, Button = shift }, pad);
        yield return Instrument(700, y, nitro, new() { Text = "N", PadButton = PadButton.West, Button = nitro }, pad);

        (string Key, PadButton Button, string What)[] labels =
        [
            ("Enter", PadButton.South, "drive"), ("Q", PadButton.LeftShoulder, "previous"), ("E", PadButton.RightShoulder, "next"),
            ("R", PadButton.West, "reset"), ("F", PadButton.North, "factory"), ("I", PadButton.North, "info"),
        ];
        for (var i = 0; i < labels.Length; i++)
        {
            KeyLabel label = new() { Text = labels[i].Key, PadButton = labels[i].Button };
            label.ShowFor(pad);
            yield return new(labels[i].What)
            {
                Place.At(980 + i % 3 * 280, y + 40 + i / 3 * 72, 260, 32), new Row { Spacing = 12 },
                new SceneObject("key") { label }, new SceneObject("what") { new Label { Text = labels[i].What, Role = Style.Detail } },
            };
        }
    }

    private static SceneObject Instrument(float x, float y, RoundButton button, KeyCap cap, PadMake? pad)
    {
        button.IsShown = true;
        return new("instrument")
        {
            Place.At(x, y, 176, 220), new SceneObject("button") { Place.Across(0, 176), button }, new SceneObject("key") { Place.Across(188, 32), cap },
            new Shown { Cap = cap, Pad = pad },
        };
    }

    /// <summary>Sets the device after the cap has woken, which looks for the one that the player holds.</summary>
    private sealed class Shown : Component
    {
        [Authored] public required KeyCap Cap { get; init; }
        [Authored(Optional = true)] public PadMake? Pad { get; init; }

        protected override void OnStart() => Cap.ShowFor(Pad);
    }
}
