using System.Numerics;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>Base class of shadows and lights on the road: flat patches in one mesh, which are placed every frame by a ray to the ground.</summary>
public abstract class GroundShadow : Component
{
    private static readonly Box MeshBounds = new(Vector3.Zero, new(1.5f));

    private PatchArrays? _arrays;
    private Mesh? _mesh;

    protected IRayTracer? RayTracer { get; set; }

    /// <summary>The sun, which casts a second shadow; null for light from above only.</summary>
    [Authored(Optional = true)] public Transform? Sun { get; set; }

    protected ShadowPatch? BodyShadow { get; set; }
    protected ShadowPatch? SunShadow { get; set; }

    /// <summary>Read once, when the mesh is made.</summary>
    protected abstract int PatchesCount { get; }
    protected abstract void CreateShadowPatches(PatchArrays mesh);

    protected virtual void UpdateShadowPatches()
    {
        BodyShadow?.Update();
        SunShadow?.Update();
    }

    public void RefreshShadow()
    {
        if (!_mesh.Exists()) Build();
        UpdateShadowPatches();
        _arrays!.Upload(_mesh!);
    }

    protected override void Update()
    {
        if (RayTracer is not null) RefreshShadow();
    }

    protected override void OnDisable()
    {
        if (_mesh.Exists()) _mesh.DestroyNow();
        (_mesh, BodyShadow, SunShadow) = (null, null, null);
    }

    private void Build()
    {
        _arrays = new(PatchesCount);
        CreateShadowPatches(_arrays);
        _mesh = _arrays.CreateMesh("GroundShadow");
        // Fixed, as the corners change every frame.
        _mesh.Bounds = MeshBounds;
        Object.GetOrAdd<MeshRenderer>().Mesh = _mesh;
    }
}
