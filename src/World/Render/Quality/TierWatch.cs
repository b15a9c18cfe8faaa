using Vantra;

namespace QVX.Render;

/// <summary>
/// Steps down from the high tier, once, when the machine cannot keep up with it: a second of slow frames in a row. A player's own
/// choice stays.
/// </summary>
public sealed class TierWatch
{
    private const float SlowFrame = 1 / 40f, Patience = 1;

    private float _slow;

    public static IDisposable Begin()
    {
        var watch = new TierWatch();
        return GameLoop.Current.Register(FrameStage.Update, 0, () => watch.Note(GameTime.UnscaledDelta));
    }

    public void Note(float seconds)
    {
        var settings = Quality.Settings;
        if (settings.QualityLevel != QualityLevel.High || settings.IsQualityLevelSetByPlayer) return;
        _slow = seconds > SlowFrame ? _slow + seconds : 0;
        if (_slow >= Patience) settings.QualityLevel = QualityLevel.Medium;
    }
}
