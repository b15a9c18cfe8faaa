using System.Numerics;
using Vantra;

namespace QVX.UI;

/// <summary>Moves an interface object.</summary>
public sealed class AutoPosition : AutoAnimation<Vector2>
{
    [Authored(Optional = true)] public RectTransform? Target { get; set; }
    [Authored] public Curve XCurve { get; set; } = Straight;
    [Authored] public Curve YCurve { get; set; } = Straight;

    public override Vector2 Current
    {
        get => Moved.AnchoredPosition;
        set => Moved.AnchoredPosition = value;
    }

    private RectTransform Moved => Target ??= (RectTransform)Transform;

    public void Init(RectTransform target, Vector2 from, Vector2 to, float? time = null) =>
        (Target, From, To, TotalTime) = (target, from, to, time ?? TotalTime);

    /// <summary>Animates from the position of one object to that of another, whatever their parents are.</summary>
    public void InitWorldPositions(Transform from, Transform to)
    {
        var place = Current;
        Moved.Position = from.Position;
        From = Current;
        Moved.Position = to.Position;
        To = Current;
        Current = place;
    }

    protected override void Apply(float lerp01) => Current = new(
        Maths.LerpUnclamped(From.X, To.X, XCurve.Evaluate(lerp01)),
        Maths.LerpUnclamped(From.Y, To.Y, YCurve.Evaluate(lerp01)));
}
