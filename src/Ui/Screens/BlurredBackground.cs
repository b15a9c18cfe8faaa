using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The background of popups and of screens with long lists: everything behind them, blurred and darkened. That
/// may be a scene, other screens, or both.
/// </summary>
public static class BlurredBackground
{
    /// <param name="night">Opacity of the dark overlay; null uses that of popups.</param>
    /// <param name="isLive">Whether to update the blurred picture every frame, instead of keeping the one from when the screen opened.</param>
    public static SceneObject AddBlurredBackground(this SceneObject screen, float? night = null, bool isLive = true)
    {
        var blur = new ScreenBlur
        {
            GaussBlurEnabled = true, GaussianBlurRadius = 2.4f, GaussCountTap = GaussianBlurSampleCount.Taps_7, BlurOneFrame = !isLive,
        };
        screen.Add(blur);
        screen.Add(new SceneObject("blur") { Place.Fill(), new RawImage(), new RawImageScreenBlur { Blur = blur } });
        screen.Add(new SceneObject("veil") { Place.Fill(), new Panel { Role = night is { } share ? BoxStyle.Flat(Style.Night.WithAlpha(share)) : Style.Veil } });
        return screen;
    }
}
