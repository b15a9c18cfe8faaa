using System.Numerics;
using QVX.Customizer;
using Vantra;

namespace QVX.Race;

/// <summary>The light of a lamp on the road below its locator.</summary>
public sealed class CarLightOnGround : GroundShadow
{
    private Transform _anchor = null!;
    private Vector3 _size;

    protected override int PatchesCount => 1;

    /// <summary>Takes its half size from the bounds of the template's mesh, which the patch replaces.</summary>
    public void Init(CarGeometry geometry, Transform anchor)
    {
        _anchor = anchor;
        _size = Get<MeshRenderer>()!.Mesh!.Bounds.Extents;
        RayTracer = geometry.RayTracer;
        RefreshShadow();
    }

    protected override void CreateShadowPatches(PatchArrays mesh) =>
        BodyShadow = new(0, mesh, _size.X, _size.Z, new(0, 1), Vector2.One)
        {
            RootTransform = Transform, CasterTransform = _anchor, RayTracer = RayTracer!,
        };
}
