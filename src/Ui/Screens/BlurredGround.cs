using QVX.Render;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The ground of popups and of screens full of lists: whatever lies behind them, blurred and under a veil of night. That
/// may be a scene, other screens, or both.
/// </summary>
public static class BlurredGround
{
    /// <param name="night">How dark the veil is; without a value as behind a popup.</param>
    /// <param name="isLive">Off, the picture of the moment when the screen opens is kept.</param>
    public static SceneObject AddBlurredGround(this SceneObject screen, float? night = null, bool isLive = true)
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
