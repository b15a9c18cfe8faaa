using Vantra;

namespace QVX.Render;

/// <summary>Takes its object out of the scene below a tier.</summary>
public sealed class QualitySettingsLimiter : Component
{
    [Authored] public QualityLevel MinimalQualityLevel { get; set; }

    protected override void OnWake()
    {
        if (Quality.Level < MinimalQualityLevel) Object.DestroyNow();
    }
}
