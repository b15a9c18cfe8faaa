using System.Numerics;
using FixMath;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>
/// A patch on the ground below the object that casts it. It follows the caster's heading and the slope of the ground, and fades as the
/// caster rises.
/// </summary>
public sealed class ShadowPatch : PatchMesh
{
    private readonly Vector3 _startRight, _startLeft, _endRight, _endLeft;

    /// <param name="uvPart">Size of the patch relative to the caster, with room for the soft edge of the texture.</param>
    public ShadowPatch(int index, PatchArrays mesh, float width, float length, Vector2 uvx, Vector2 uvPart)
        : base(index, mesh, uvx)
    {
        float x = uvPart.X * width / 2, z = uvPart.Y * length / 2;
        (_startRight, _startLeft) = (new(x, 0, -z), new(x, 0, z));
        (_endRight, _endLeft) = (new(-x, 0, -z), new(-x, 0, z));
    }

    /// <summary>The object that has the mesh.</summary>
    public required Transform RootTransform { get; init; }
    public required Transform CasterTransform { get; init; }
    public required IRayTracer RayTracer { get; init; }

    /// <summary>Start of the ray relative to the caster, along the root's axes.</summary>
    public Vector3 LocalPosition { get; set; }
    public Vector3 LightDirection { get; init; } = -Vector3.UnitY;
    public Vector3 ShadowForward { get; init; } = Vector3.UnitZ;

    /// <summary>Height at which the patch has faded out.</summary>
    public float MaxDistance { get; init; } = 1;
    public float Alpha { get; init; } = 1;

    /// <summary>Current size as a share of the original one.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Distance from the start of the ray to the ground.</summary>
    public float CurrentDistance { get; private set; }

    private Vector3 Origin => CasterTransform.Position + Vector3.Transform(LocalPosition, RootTransform.Rotation);

    public void Update()
    {
        var origin = Origin;
        RayTraceInfo road = default;
        // The ray starts above the caster, which may touch the ground.
        if (RayTracer.RayTrace((Fix64Vector3)(origin + Vector3.UnitY), (Fix64Vector3)(origin + LightDirection * MaxDistance), ref road))
            Update((Vector3)road.target, (Vector3)road.normal);
        else
            Update(Vector3.Zero, Vector3.Zero, Vector3.Zero, Vector3.Zero, strength: 0);
    }

    public void Update(Vector3 hitPosition, Vector3 normal)
    {
        CurrentDistance = Vector3.Distance(hitPosition, Origin);
        var strength = Math.Clamp(1 - CurrentDistance / MaxDistance, 0, 1) * Vector3.Dot(normal, Vector3.UnitY) * Alpha;
        var forward = Vector3.Transform(ShadowForward, CasterTransform.Rotation) with { Y = 0 };
        var turn = Quaternion.Inverse(RootTransform.Rotation) * Rotation.FromTo(Vector3.UnitY, normal) *
            Rotation.FromTo(ShadowForward, forward);
        var place = RootTransform.ToLocalPoint(hitPosition);
        Update(At(_startRight), At(_startLeft), At(_endRight), At(_endLeft), strength);

        Vector3 At(Vector3 corner) => place + Vector3.Transform(corner * Scale, turn);
    }
}
