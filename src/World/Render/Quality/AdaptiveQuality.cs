using Vantra;

namespace QVX.Render;

/// <summary>
/// Lowers the quality if the machine is too slow: from the high level to the medium one, then to a lower resolution of the world. Each
/// step requires a second of consecutive slow frames. A level that the player has selected is kept.
/// </summary>
public sealed class AdaptiveQuality
{
    private const float SlowFrame = 1 / 40f, SlowSecondsLimit = 1, LowRenderScale = .8f;

    /// <summary>Longest time that counts for one frame: a longer one was caused by loading, not by a slow GPU.</summary>
    private const float LongestFrame = .2f;

    private float _slowSeconds;

    public static IDisposable Start()
    {
        var watch = new AdaptiveQuality();
        return GameLoop.Current.Register(FrameStage.Update, 0, () => watch.AddFrame(GameTime.UnscaledDelta));
    }

    public void AddFrame(float seconds)
    {
        var settings = Quality.Settings;
        if (settings.IsQualityLevelSetByPlayer || settings.QualityLevel == QualityLevel.Low || Quality.RenderScale < 1) return;
        _slowSeconds = seconds > SlowFrame ? _slowSeconds + Math.Min(seconds, LongestFrame) : 0;
        if (_slowSeconds < SlowSecondsLimit) return;
        _slowSeconds = 0;
        StepDown(settings);
    }

    private static void StepDown(IQualitySettings settings)
    {
        var scene = GraphicsController.ActiveInstance;
        if (settings.QualityLevel == QualityLevel.High)
        {
            if (scene is not null) scene.ApplyQuality(QualityLevel.Medium, overrideAuto: false);
            else settings.QualityLevel = QualityLevel.Medium;
        }
        else if (scene is not null) scene.SetRenderScale(LowRenderScale);
        else Quality.RenderScale = LowRenderScale;
    }
}
