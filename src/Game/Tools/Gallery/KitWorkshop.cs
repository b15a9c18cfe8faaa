using System.Numerics;
using QVX.UI;
using SkiaSharp;
using Vantra;
using Vantra.Ui;
using static QVX.Tools.Gallery;

namespace QVX.Tools;

/// <summary>A page with the controls of the workshop's screens, which set colours, ratios and amounts.</summary>
internal static class KitWorkshop
{
    internal static readonly Picture Ball = Picture.Paint("ball", 338, 226, canvas =>
    {
        using var light = SKShader.CreateRadialGradient(new(120, 40), 260, [new(250, 250, 250), new(90, 90, 90)], SKShaderTileMode.Clamp);
        canvas.DrawCircle(169, 140, 170, new() { Shader = light, IsAntialias = true });
    });

    [Address("Gallery/Kit/Workshop")]
    private static SceneObject[] Show() => Page("workshop", [.. Colours(), .. Sliders(), .. Steppers(), .. Swatches(), .. Charts()]);

    private static IEnumerable<SceneObject> Colours()
    {
        yield return Heading(64, 40, "Colour picker");
        yield return ColorPicker.Build(Place.At(64, 80, 380, 252), out var picker);
        yield return Note(64, 334, "in use");
        picker.Setup(Color.FromHsv(.53f, .8f, .97f), notifyChanges: false);
        yield return new("locked") { Place.At(476, 80, 380, 252), new UiGroup { IsInteractable = false }, ColorPicker.Build(Place.Fill(), out _) };
        yield return Note(476, 334, "locked");
    }

    private static IEnumerable<SceneObject> Sliders()
    {
        yield return Heading(904, 40, "Slider with a stock mark");
        yield return Gear(84, "3rd gear", 1.68f, 1.85f);
        yield return Gear(168, "4th gear", 1.27f, 1.2f, isChosen: true);
        yield return Gear(252, "5th gear", 1, null, isLocked: true);
        yield return Note(904, 334, "normal, selected, locked");
    }

    private static SceneObject Gear(float y, string name, float value, float? stock, bool isChosen = false, bool isLocked = false)
    {
        var slider = new Slider { Minimum = .8f, Maximum = isChosen ? 1.7f : 3.6f, Value = value, ResetValue = stock, Step = .01f, IsInteractable = !isLocked };
        var row = SliderRow.Build(Place.At(904, y, 380, 74), new() { Text = name }, new() { Text = $"{value:0.000}" }, slider);
        row.Get<SliderRow>()!.IsChosen = isChosen;
        return row;
    }

    private static IEnumerable<SceneObject> Steppers()
    {
        yield return Heading(1332, 40, "Hold to repeat");
        ControlState[] states = [ControlState.Normal, ControlState.Hover, ControlState.Pressed, ControlState.Disabled];
        for (var i = 0; i < states.Length; i++)
        {
            var stepper = Stepper.Build(Place.At(1332, 84 + i * 76, 380, 64), new(), new(), new Label { Text = "1.270" });
            foreach (var button in stepper.GetAllBelow<Button>(includeInactive: true)) button.ShownState = states[i];
            yield return stepper;
        }
        yield return Note(1332, 388, "normal, hover, held, locked");
    }

    private static IEnumerable<SceneObject> Swatches()
    {
        yield return Heading(64, 386, "Swatches: one photograph in all colours");
        Color?[] colors = [Style.Bad, Style.Go, Style.Nitro, Style.Wait, null];
        for (var i = 0; i < colors.Length; i++)
        {
            var tile = new ImageCustomizeItem();
            yield return tile.Build(Place.At(64 + i * 193, 430, 177, 168));
            (tile.Picture.Sprite, tile.Picture.OwnColor) = (Ball, colors[i]);
            tile.Repaint("", price: null, isChosen: i == 2);
        }
    }

    private static IEnumerable<SceneObject> Charts()
    {
        yield return Heading(64, 660, "Line chart");
        float[] tops = [68, 101, 139, 184, 234, 279], starts = [.8f, 5.1f, 5.4f, 5.7f, 5.9f, 6.3f];
        var shifts = tops.Select((top, i) => new ChartLine([new(i == 0 ? 0 : tops[i - 1], starts[i]), new(top, 7.5f)], i == 2 ? ChartLook.Chosen : ChartLook.Plain));
        yield return new("gears")
        {
            Place.At(64, 700, 560, 330),
            new LineChart
            {
                Across = new(0, 280, 35, "km/h"), Up = new(0, 9, 1, "1000 rpm"), Limit = new(7.5f, "7 500"),
                Lines = [.. shifts], Dots = [.. tops.Select((top, i) => new ChartDot(new(top, 7.5f), IsChosen: i == 2))],
            },
        };
        yield return new("nitro")
        {
            Place.At(672, 700, 560, 330),
            new LineChart
            {
                Across = new(0, 300, 50, "Nm"), Up = new(0, 6, 1, "Duration"),
                Lines = [new([new(58, 5.4f), new(262, .6f)], ChartLook.Faint), new([new(128, 3.75f), new(192, 2.25f)], ChartLook.Strong)],
                Dots = [new(new Vector2(176, 2.63f), IsChosen: true, PointsAtAxes: true)],
            },
        };
    }
}
