using System.Numerics;
using QVX.Race;
using Vantra;

namespace QVX.Customizer;

/// <summary>Coloured light from below the car: one patch on each side of it.</summary>
public sealed class CarUnderglow : GroundShadow
{
    private readonly ShadowPatch[] _glows = new ShadowPatch[4];
    private readonly List<SceneObject> _anchors = [];
    private Material _material = null!;
    private CarGeometry _carGeometry = null!;

    public Color Color
    {
        get => _material.Color;
        set => _material.Color = value;
    }

    protected override int PatchesCount => _glows.Length;

    public void Init(CarGeometry geometry)
    {
        _carGeometry = geometry;
        RayTracer = geometry.RayTracer;
        _material = CarGeometry.GetMaterial(Get<MeshRenderer>()!);
        RefreshShadow();
    }

    protected override void CreateShadowPatches(PatchArrays mesh)
    {
        var bounds = _carGeometry.Bounds;
        var extents = Vector3.Abs(bounds.Extents);
        // The turns are a degree off the right angle, as the lamps are.
        Add(0, "UnderglowRightAnchor", new(1.2f * extents.X, 0, 0), 91, extents.Z, 1.5f);
        Add(1, "UnderglowLeftAnchor", new(-1.2f * extents.X, 0, 0), -91, extents.Z, 1.5f);
        Add(2, "UnderglowFrontAnchor", new(0, 0, extents.Z), -1, 2 * extents.X, 1.3f);
        Add(3, "UnderglowBackAnchor", new(0, 0, -.9f * extents.Z), 181, 2 * extents.X, 1.3f);

        void Add(int index, string name, Vector3 place, float turn, float width, float length)
        {
            var anchor = new SceneObject(name);
            anchor.Transform.LocalPosition = place with { Y = .01f };
            anchor.Transform.LocalEulerAngles = new(0, turn, 0);
            _carGeometry.BodyLocator.Object.Add(anchor);
            _anchors.Add(anchor);
            _glows[index] = new(index, mesh, width, length, new(0, 1), Vector2.One)
            {
                RootTransform = Transform, CasterTransform = anchor.Transform, RayTracer = RayTracer!,
                LocalPosition = new(0, bounds.Min.Y, 0),
            };
        }
    }

    protected override void UpdateShadowPatches()
    {
        foreach (var glow in _glows) glow.Update();
    }

    /// <summary>Also removes the anchors, which are attached to the body and created again with the mesh.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        foreach (var anchor in _anchors) anchor.DestroyNow();
        _anchors.Clear();
    }
}
