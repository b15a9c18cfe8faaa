using System.Numerics;
using QVX.Customizer;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>The shadow under a car's body and under each of its wheels.</summary>
public sealed class CarGroundShadow : GroundShadow
{
    /// <summary>The texture holds the shadows of body and wheel side by side.</summary>
    private static readonly Vector2 BodyUVx = new(.34f, 1), WheelUVx = new(0, .34f);
    private static readonly Vector2 BodyUVPart = new(1.8f, 1.5f), WheelUVPart = new(3.2f, 1.6f);

    /// <summary>Relative size of the body's shadow above underglow, whose light brightens the edge.</summary>
    private const float SizeOverUnderglow = .7f;

    private readonly ShadowPatch[] _wheelShadows = new ShadowPatch[4];
    private CarGeometry _carGeometry = null!;

    protected override int PatchesCount => Sun is null ? 5 : 6;

    public void Init(CarGeometry carGeometry, IRayTracer rayTracer, Transform? sun)
    {
        _carGeometry = carGeometry;
        RayTracer = rayTracer;
        Sun = sun;
        RefreshShadow();
    }

    protected override void CreateShadowPatches(PatchArrays mesh)
    {
        var bounds = _carGeometry.Bounds;
        var size = Vector3.Abs(bounds.Size);
        BodyShadow = new(0, mesh, size.X, size.Z, BodyUVx, BodyUVPart)
        {
            RootTransform = Transform, CasterTransform = _carGeometry.BodyLocator, RayTracer = RayTracer!,
            LocalPosition = bounds.Center with { Y = bounds.Min.Y },
        };
        for (var i = 0; i < _wheelShadows.Length; i++)
        {
            var wheel = _carGeometry.GetWheel(i);
            var across = Vector3.Transform(wheel.RimParent.Right, Quaternion.Inverse(Transform.Rotation));
            _wheelShadows[i] = new(1 + i, mesh, wheel.Width, 2 * wheel.Radius, WheelUVx, WheelUVPart)
            {
                RootTransform = Transform, CasterTransform = wheel.RimParent, RayTracer = RayTracer!,
                LocalPosition = -Vector3.UnitY * wheel.Radius + across * wheel.Width / 2,
                MaxDistance = .5f, ShadowForward = Vector3.UnitX,
            };
        }
        if (Sun is null) return;
        SunShadow = new(5, mesh, size.X, size.Z, BodyUVx, BodyUVPart)
        {
            RootTransform = Transform, CasterTransform = _carGeometry.BodyLocator, RayTracer = RayTracer!,
            LocalPosition = bounds.Center, LightDirection = Sun.Forward, MaxDistance = 15, Alpha = .4f,
        };
    }

    protected override void UpdateShadowPatches()
    {
        BodyShadow!.Scale = _carGeometry.HasUnderglow ? SizeOverUnderglow : 1;
        base.UpdateShadowPatches();
        foreach (var shadow in _wheelShadows) shadow.Update();
    }
}
