using System.Numerics;
using QVX.Customizer;
using Vantra;

namespace QVX.Race;

/// <summary>The light of a lamp on the road below its locator.</summary>
public sealed class CarLightOnGround : GroundShadow
{
    private Transform _anchor = null!;

    protected override int PatchesCount => 1;

    public void Init(CarGeometry geometry, Transform anchor)
    {
        _anchor = anchor;
        RayTracer = geometry.RayTracer;
        RefreshShadow();
    }

    /// <summary>The template's own mesh, half as large, tells the size.</summary>
    protected override void CreateShadowPatches(PatchArrays mesh)
    {
        var extents = Get<MeshRenderer>()!.Mesh!.Bounds.Extents;
        BodyShadow = new(0, mesh, extents.X, extents.Z, new(0, 1), Vector2.One)
        {
            RootTransform = Transform, CasterTransform = _anchor, RayTracer = RayTracer!,
        };
    }
}
