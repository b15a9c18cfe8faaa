using Vantra;

namespace QVX.Render;

/// <summary>Destroys its object below a quality level.</summary>
public sealed class QualitySettingsLimiter : Component
{
    [Authored] public QualityLevel MinimalQualityLevel { get; set; }

    protected override void OnWake()
    {
        if (Quality.Level < MinimalQualityLevel) Object.DestroyNow();
    }
}
