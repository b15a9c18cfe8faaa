using System.Globalization;
using Common;
using Vantra;
using Vantra.Ui;
using YKDebugger.CodeBase;

namespace Game.Debug;

/// <summary>The frame rate over the game; it can be dragged away.</summary>
public sealed class DebugFpsMeter : UiComponent
{
    private const float Smooth = 25, Jerky = 15;

    private readonly FpsMeter _meter = new();

    private sealed class Shown
    {
        public SceneObject? Window;
    }

    /// <summary>In their order: current, average, lowest, highest.</summary>
    [Authored] public required Label[] Values { get; init; }

    public static bool IsVisible
    {
        get => GameLoop.Current.Part<Shown>().Window.Exists();
        set
        {
            if (value == IsVisible) return;
            var shown = GameLoop.Current.Part<Shown>();
            if (value) Scenes.Kept.Add(shown.Window = Make());
            else shown.Window!.DestroyNow();
        }
    }

    internal static Color ColorOf(float rate) => rate >= Smooth ? Style.Good : rate < Jerky ? Style.Bad : Style.Wait;

    protected override void Update()
    {
        _meter.Update();
        Show(Values[0], FpsMeter.CurrentFps);
        Show(Values[1], FpsMeter.AvgFps);
        Show(Values[2], FpsMeter.MinFps);
        Show(Values[3], FpsMeter.MaxFps);
    }

    private static void Show(Label label, float rate) =>
        (label.Text, label.Color) = (rate.ToString("0.0", CultureInfo.InvariantCulture), ColorOf(rate));

    private static SceneObject Make()
    {
        var (root, panel) = (Place.Fill(), new RectTransform { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1), SizeDelta = new(190, 176) });
        string[] names = ["cur:", "avr:", "min:", "max:"];
        Label[] values = [.. names.Select(_ => new Label { Role = Style.TileTitle, Align = Align.MiddleRight })];
        var window = new SceneObject("frame rate")
        {
            panel,
            new Panel { Role = BoxStyle.Flat(Style.Night.WithAlpha(.7f)), CatchesPointer = true },
            new DragHandler { Dragged = panel, Parent = root, FirstPlace = new(8, -560) }, // beside the instruments
            new DebugFpsMeter { Values = values },
        };
        for (var i = 0; i < names.Length; i++)
        {
            window.Add(new SceneObject(names[i]) { Place.At(16, 8 + i * 40, 80, 40), new Label { Text = names[i], Role = Style.TileTitle } });
            window.Add(new SceneObject("value") { Place.At(84, 8 + i * 40, 90, 40), values[i] });
        }
        return new("overlay") { new Canvas { Order = 301 }, new SceneObject("room") { root, window } };
    }
}
