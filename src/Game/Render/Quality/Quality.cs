using Vantra;

namespace QVX.Render;

/// <summary>Where all drawing looks up the tier. The player's settings are put in at start.</summary>
public sealed class Quality
{
    private IQualitySettings _settings = new TemporaryQualitySettings();

    public static IQualitySettings Settings
    {
        get => GameLoop.Current.Part<Quality>()._settings;
        set => GameLoop.Current.Part<Quality>()._settings = value;
    }

    public static QualityLevel Level => Settings.QualityLevel;
}
