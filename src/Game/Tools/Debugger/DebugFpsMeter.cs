using System.Globalization;
using Common;
using SkiaSharp;
using Vantra;
using Vantra.Gui;

namespace Game.Debug;

/// <summary>The frame rate over the game; it can be dragged away.</summary>
public sealed class DebugFpsMeter
{
    private const int Id = 0;
    private const float Smooth = 25, Jerky = 15;

    private static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Yellow = new(1, .92156863f, .015686275f);

    private readonly FpsMeter _meter = new();
    private SKRect? _window;
    private GuiStyle? _style;

    private sealed class Shown
    {
        public bool IsVisible;
    }

    public static bool IsVisible { get => GameLoop.Current.Part<Shown>().IsVisible; set => GameLoop.Current.Part<Shown>().IsVisible = value; }

    internal static Color ColorOf(float rate) => rate >= Smooth ? Green : rate < Jerky ? Red : Yellow;

    public void Update() => _meter.Update();

    /// <summary>Called when the windows of the developers' tools are drawn.</summary>
    public void Render()
    {
        if (!IsVisible) return;
        _style ??= GuiLayout.Skin.Label with { FontSize = MathF.Round(Window.Size.Y / 30), IsBold = true, TextColor = Color.White };
        var row = _style.CalcSize("mmm: 00.00");
        _window = GuiLayout.Window(Id, _window ?? SKRect.Create(10, 50, row.Width, 5 * row.Height), _ =>
        {
            Show("cur: ", FpsMeter.CurrentFps);
            Show("avr: ", FpsMeter.AvgFps);
            Show("min: ", FpsMeter.MinFps);
            Show("max: ", FpsMeter.MaxFps);
            GuiLayout.DragWindow();
        });
    }

    private void Show(string name, float rate)
    {
        using var row = GuiLayout.Horizontal();
        GuiLayout.Label(name, _style);
        GuiLayout.Label(string.Create(CultureInfo.InvariantCulture, $"{rate:0.0}"), _style! with { TextColor = ColorOf(rate) });
    }
}
