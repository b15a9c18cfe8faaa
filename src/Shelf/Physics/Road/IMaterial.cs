namespace Vyro;

/// <summary>A road material of a scene.</summary>
public interface IMaterial
{
    float rollFriction { get; set; }
    float bumpMin { get; }
    float bumpMax { get; }
    float bumpScale { get; }
    float friction { get; set; }
    SurfaceType surfaceType { get; }
}
