using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Darkens the edges of the picture, more at higher speed and the more the camera looks along the strip.</summary>
public sealed class VignetteEffect : PostProcessorEffect<VignetteEffect>
{
    [Authored] public Color Color { get; set; } = new(.0754717f, .0635761f, 0, .8f);
    [Authored] public float BeginRadius { get; set; } = .238f;
    [Authored] public float ExpandRadius { get; set; } = .446f;
    [Authored] public float Roundness { get; set; }

    /// <summary>Intensity by speed in km/h; null for a constant intensity of 1.</summary>
    [Authored(Optional = true)] public Curve? IntensityOverSpeed { get; set; }

    public float GetIntensity(float speedInKMH) => IntensityOverSpeed?.Evaluate(speedInKMH) ?? 1;

    /// <summary>Returns the factor and the offset that convert the squared radius into darkness.</summary>
    public Vector4 GetConstant(float speedInKMH, Vector3 cameraForward)
    {
        var begin = BeginRadius * BeginRadius;
        var range = (BeginRadius + ExpandRadius) * (BeginRadius + ExpandRadius) - begin;
        if (range == 0) return default; // the transition has no width
        var strength = MathF.Abs(cameraForward.X) * GetIntensity(speedInKMH) * Color.A / range;
        return new(strength, -strength * begin, 0, 0);
    }
}
