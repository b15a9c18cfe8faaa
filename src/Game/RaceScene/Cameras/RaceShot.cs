using System.Numerics;
using Vantra;

namespace QVX.Race;

/// <summary>How a camera looks at the player's car.</summary>
/// <param name="Offset">From the middle of the car's lane marks: x from the car along the strip, y and z in the world.</param>
/// <param name="FieldOfView">Vertical, in degrees.</param>
/// <param name="Center">Where in the picture it looks straight ahead, from the lower left.</param>
internal readonly record struct RaceShot(Vector3 Offset, Quaternion Rotation, float FieldOfView, Vector2 Center)
{
    /// <param name="aim">In the same terms as the offset.</param>
    public static RaceShot At(Vector3 offset, Vector3 aim, float fieldOfView, Vector2 center) =>
        new(offset, Vantra.Rotation.Look(aim - offset), fieldOfView, center);

    public static RaceShot Blend(in RaceShot from, in RaceShot to, float share) => new(
        Vector3.Lerp(from.Offset, to.Offset, share), Quaternion.Slerp(from.Rotation, to.Rotation, share),
        Maths.Lerp(from.FieldOfView, to.FieldOfView, share), Vector2.Lerp(from.Center, to.Center, share));
}
