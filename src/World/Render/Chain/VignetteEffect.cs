using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Darkens the rim of the picture, the more the faster the car and the straighter the look along the strip.</summary>
public sealed class VignetteEffect : PostProcessorEffect<VignetteEffect>
{
    [Authored] public Color Color { get; set; } = new(.0754717f, .0635761f, 0, .8f);
    [Authored] public float BeginRadius { get; set; } = .238f;
    [Authored] public float ExpandRadius { get; set; } = .446f;
    [Authored] public float Roundness { get; set; }

    /// <summary>From km/h to intensity; without it the intensity is 1.</summary>
    [Authored(Optional = true)] public Curve? IntensityOverSpeed { get; set; }

    public float GetIntensity(float speedInKMH) => IntensityOverSpeed?.Evaluate(speedInKMH) ?? 1;

    /// <summary>Factor and offset of the squared radius that give the darkness.</summary>
    public Vector4 GetConstant(float speedInKMH, Vector3 cameraForward)
    {
        var begin = BeginRadius * BeginRadius;
        var range = (BeginRadius + ExpandRadius) * (BeginRadius + ExpandRadius) - begin;
        if (range == 0) return default; // a rim without width
        var strength = MathF.Abs(cameraForward.X) * GetIntensity(speedInKMH) * Color.A / range;
        return new(strength, -strength * begin, 0, 0);
    }
}
