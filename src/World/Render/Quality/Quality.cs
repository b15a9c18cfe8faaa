using Vantra;

namespace QVX.Render;

/// <summary>Gives all rendering code access to the quality level. The player's settings are assigned at startup.</summary>
public sealed class Quality
{
    private IQualitySettings _settings = new TemporaryQualitySettings();
    private float _renderScale = 1;

    public static IQualitySettings Settings
    {
        get => Own._settings;
        set => Own._settings = value;
    }

    public static QualityLevel Level => Settings.QualityLevel;

    /// <summary>
    /// Resolution of the world relative to the window, in width and height. Below 1 on GPUs that are too slow otherwise; the interface
    /// always has the full resolution.
    /// </summary>
    public static float RenderScale
    {
        get => Own._renderScale;
        set => Own._renderScale = value;
    }

    private static Quality Own => GameLoop.Current.Part<Quality>();

    /// <summary>Applies a detail that does not depend on the quality level itself: the anisotropic filtering of the ground.</summary>
    public static void SetPreset(int index) => NoiseTexture.Shared.Anisotropy = index switch { <= 0 => 4, 1 => 8, _ => 16 };
}
