using System.Numerics;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>The shadow of something that stands beside the road.</summary>
public sealed class BarrelGroundShadow : GroundShadow
{
    private static readonly Vector2 BodyUVx = new(0, 1), BodyUVPart = new(1.5f, 1.5f);

    protected override int PatchesCount => Sun is null ? 1 : 2;

    protected override void OnEnable() => RayTracer = new DefaultRayTracer(Layers.Mask(Layers.Define("Road")));

    protected override void CreateShadowPatches(PatchArrays mesh)
    {
        BodyShadow = new(0, mesh, 1, 1, BodyUVx, BodyUVPart)
        {
            RootTransform = Transform, CasterTransform = Transform, RayTracer = RayTracer!, MaxDistance = 2, Alpha = 1.5f,
        };
        if (Sun is null) return;
        SunShadow = new(1, mesh, 1, 1, BodyUVx, BodyUVPart)
        {
            RootTransform = Transform, CasterTransform = Transform, RayTracer = RayTracer!, LightDirection = Sun.Forward,
            MaxDistance = 15, Alpha = .5f,
        };
    }
}
