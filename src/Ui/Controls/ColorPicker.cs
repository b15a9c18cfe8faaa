using SkiaSharp;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Three sliders for hue, saturation and brightness, on gradients of the resulting colours.</summary>
public static class ColorPicker
{
    private const float RowHeight = 84, TrackHeight = 24, TrackTop = 36, HandleRoom = 14;

    /// <param name="place">252 high.</param>
    public static SceneObject Build(RectTransform place, out UIGradient picker)
    {
        Slider hue = new(), saturation = new(), brightness = new();
        Gradient saturations = new() { First = Color.White }, brightnesses = new() { First = Color.Black };
        picker = new()
        {
            Hue = hue, Saturation = saturation, Brightness = brightness, SaturationGradient = saturations, BrightnessGradient = brightnesses,
        };
        return new("colour")
        {
            place, picker,
            Row(0, "lbl_custom_hue", hue, new Gradient { Stops = Gradient.Hues }),
            Row(1, "lbl_custom_saturation", saturation, saturations),
            Row(2, "lbl_custom_brightness", brightness, brightnesses),
        };
    }

    private static SceneObject Row(int row, string key, Slider slider, Gradient colors)
    {
        slider.HasTrack = false;
        colors.Radius = TrackHeight / 2;
        return new(key)
        {
            Place.Across(row * RowHeight, RowHeight),
            new SceneObject("name") { Place.Across(0, 30), new Label { Role = Style.Detail, Color = Style.SecondText }, new Localized(key) },
            new SceneObject("colours") { Place.Across(TrackTop, TrackHeight), colors, new TrackEdge { Slider = slider } },
            // Shorter than its track, so that the handle stays on it.
            new SceneObject("slider") { Place.Across(TrackTop - 8, TrackHeight + 16, HandleRoom, HandleRoom), slider },
        };
    }

    /// <summary>Draws an outline around the colours, and dims them while the slider is disabled.</summary>
    private sealed class TrackEdge : Graphic
    {
        [Authored] public required Slider Slider { get; init; }

        protected override void Draw(Painter painter, SKRect box)
        {
            if (!Slider.IsInteractable || !painter.IsEnabled) painter.Fill(box, Style.Off.WithAlpha(.75f), box.Height / 2);
            painter.Outline(box, Color.White.WithAlpha(.22f), 1.5f, box.Height / 2);
        }
    }
}
