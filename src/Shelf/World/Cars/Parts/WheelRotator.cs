using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>Rotates a wheel of a car without simulation, and returns it to its rest position.</summary>
public sealed class WheelRotator : Component
{
    private const float ReturnSpeed = 10;

    /// <summary>Degrees per frame at normal game speed.</summary>
    public float W { get; set; }
    public float Width { get; private set; }
    public float Radius { get; private set; }
    public float SkidVolume { get; private set; }

    private Vector3 _basePos;

    /// <param name="width">In millimetres.</param>
    /// <param name="diam">In metres.</param>
    public void Init(float width, float diam)
    {
        (Width, Radius) = (width / 1000, diam * .5f);
        _basePos = Transform.LocalPosition;
    }

    public void UpdateWheel(float w, float skidVolume) => (W, SkidVolume) = (w, skidVolume);

    protected override void Update()
    {
        Transform.LocalPosition = Towards(Transform.LocalPosition, _basePos, Math.Clamp(GameTime.Delta * ReturnSpeed, 0, 1));
        Transform.LocalRotation *= Rotation.About(Vector3.UnitX, W * GameTime.Scale);
    }

    // Moves along an arc around the parent, so that a returning wheel never passes through the axle.
    private static Vector3 Towards(Vector3 from, Vector3 to, float share)
    {
        var turn = Quaternion.Slerp(Quaternion.Identity, Rotation.FromTo(from, to), share);
        return Vector3.Transform(Maths.Normalize(from), turn) * Maths.Lerp(from.Length(), to.Length(), share);
    }
}
