using System.Numerics;
using FixMath;
using Vantra;
using Vyro;

namespace QVX.Race;

/// <summary>
/// A patch that lies on the ground below what casts it: turned with its heading, tilted with the ground, fading as the
/// caster rises.
/// </summary>
public sealed class ShadowPatch : PatchMesh
{
    private readonly Vector3 _startRight, _startLeft, _endRight, _endLeft;

    /// <param name="uvPart">How much larger than the caster the patch is, for the soft edge of the picture.</param>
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

    /// <summary>Where on the caster the ray starts, along the root's axes.</summary>
    public Vector3 LocalPosition { get; set; }
    public Vector3 LightDirection { get; init; } = -Vector3.UnitY;
    public Vector3 ShadowForward { get; init; } = Vector3.UnitZ;

    /// <summary>Height at which nothing is left of the patch.</summary>
    public float MaxDistance { get; init; } = 1;
    public float Alpha { get; init; } = 1;

    /// <summary>Of the size that it was made with.</summary>
    public float Share { get; set; } = 1;

    /// <summary>From the start of the ray to the ground.</summary>
    public float CurrentDistance { get; private set; }

    private Vector3 Origin => CasterTransform.Position + Vector3.Transform(LocalPosition, RootTransform.Rotation);

    public void Update()
    {
        var origin = Origin;
        RayTraceInfo road = default;
        // It begins above the caster, which may touch the ground.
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

        Vector3 At(Vector3 corner) => place + Vector3.Transform(corner * Share, turn);
    }
}
