using System.Numerics;
using Vantra;

namespace QVX.UI;

/// <summary>Moves an object in the world.</summary>
public sealed class AutoPosition3D : AutoAnimation<Vector3>
{
    [Authored] public Curve XCurve { get; set; } = Straight;
    [Authored] public Curve YCurve { get; set; } = Straight;
    [Authored] public Curve ZCurve { get; set; } = Straight;

    public override Vector3 Current
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    protected override void Apply(float lerp01) => Current = new(
        Maths.LerpUnclamped(From.X, To.X, XCurve.Evaluate(lerp01)),
        Maths.LerpUnclamped(From.Y, To.Y, YCurve.Evaluate(lerp01)),
        Maths.LerpUnclamped(From.Z, To.Z, ZCurve.Evaluate(lerp01)));
}

public sealed class AutoScale : AutoAnimation<Vector3>
{
    [Authored(Optional = true)] public Transform? Target { get; set; }
    [Authored] public Curve XCurve { get; set; } = Straight;
    [Authored] public Curve YCurve { get; set; } = Straight;
    [Authored] public Curve ZCurve { get; set; } = Straight;

    public override Vector3 Current
    {
        get => (Target ?? Transform).LocalScale;
        set => (Target ?? Transform).LocalScale = value;
    }

    protected override void Apply(float lerp01) => Current = new(
        Maths.LerpUnclamped(From.X, To.X, XCurve.Evaluate(lerp01)),
        Maths.LerpUnclamped(From.Y, To.Y, YCurve.Evaluate(lerp01)),
        Maths.LerpUnclamped(From.Z, To.Z, ZCurve.Evaluate(lerp01)));
}

/// <summary>Animates Euler angles, each independently: 0 to 720 rotates twice.</summary>
public sealed class AutoRotation : AutoAnimation<Vector3>
{
    [Authored(Optional = true)] public Transform? Target { get; set; }

    public override Vector3 Current
    {
        get => (Target ?? Transform).EulerAngles;
        set => (Target ?? Transform).EulerAngles = value;
    }

    public void Init(Vector3 from, Vector3 to) => (From, To) = (from, to);
    public void Init(Vector3 to) => Init(Current, to);

    protected override void Apply(float lerp01) => Current = From + (To - From) * lerp01;
}

/// <summary>Rotates an object continuously.</summary>
public sealed class AutoRotationLegacy : Component
{
    /// <summary>Degrees per second about each axis.</summary>
    [Authored] public Vector3 Speed { get; set; }

    protected override void Update() => Transform.LocalEulerAngles += Speed * GameTime.Delta;
}
