using Vantra;

namespace QVX.Render;

/// <summary>
/// Steps down when the machine cannot keep up: from the high tier to the medium one, then to a world of fewer pixels. Each
/// step takes a second of slow frames in a row. A player's own choice stays.
/// </summary>
public sealed class TierWatch
{
    private const float SlowFrame = 1 / 40f, Patience = 1, SmallWorld = .8f;

    /// <summary>One long frame is something that was loaded, not a slow chip.</summary>
    private const float LongestFrame = .2f;

    private float _slow;

    public static IDisposable Begin()
    {
        var watch = new TierWatch();
        return GameLoop.Current.Register(FrameStage.Update, 0, () => watch.Note(GameTime.UnscaledDelta));
    }

    public void Note(float seconds)
    {
        var settings = Quality.Settings;
        if (settings.IsQualityLevelSetByPlayer || settings.QualityLevel == QualityLevel.Low || Quality.WorldShare < 1) return;
        _slow = seconds > SlowFrame ? _slow + Math.Min(seconds, LongestFrame) : 0;
        if (_slow < Patience) return;
        _slow = 0;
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
        else if (scene is not null) scene.Shrink(SmallWorld);
        else Quality.WorldShare = SmallWorld;
    }
}
