using Vantra;

namespace QVX.Render;

/// <summary>Desaturates the glow while nitro burns; driven by an animation.</summary>
public sealed class NitroSaturationEffect : Component
{
    private static readonly PropertyId BlurSaturationId = "_BlurSaturation";

    [Authored] public bool Animatable { get; set; }
    [Authored] public float BlurSaturation { get; set; } = 1;

    protected override void Update()
    {
        if (Animatable) Graphics.Globals.Set(BlurSaturationId, BlurSaturation);
    }
}

/// <summary>Adds a flash of light at a gear change; driven by an animation.</summary>
public sealed class GearExposureEffect : Component
{
    private static readonly PropertyId ExposureId = "_Exposure";

    [Authored] public bool Animatable { get; set; }
    [Authored] public float Exposure { get; set; }

    protected override void Update()
    {
        if (Animatable) Graphics.Globals.Set(ExposureId, Exposure);
    }
}
