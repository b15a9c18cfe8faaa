using Vantra;

namespace QVX.Render;

/// <summary>Where all drawing looks up the tier. The player's settings are put in at start.</summary>
public sealed class Quality
{
    private IQualitySettings _settings = new TemporaryQualitySettings();
    private float _worldShare = 1;

    public static IQualitySettings Settings
    {
        get => Own._settings;
        set => Own._settings = value;
    }

    public static QualityLevel Level => Settings.QualityLevel;

    /// <summary>
    /// Pixels of the world for one of the window, in width and height. Below 1 on chips that are too slow otherwise; the
    /// interface stays sharp.
    /// </summary>
    public static float WorldShare
    {
        get => Own._worldShare;
        set => Own._worldShare = value;
    }

    private static Quality Own => GameLoop.Current.Part<Quality>();

    /// <summary>Details that belong to no tier of their own: how finely slanting ground is sampled.</summary>
    public static void SetPreset(int index) => NoiseTexture.Shared.Anisotropy = index switch { <= 0 => 4, 1 => 8, _ => 16 };
}
