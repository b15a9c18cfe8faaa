using System.Numerics;

namespace Vantra;

/// <summary>Makes and reads quaternions in the engine's left-handed space. Angles are in degrees.</summary>
public static class Rotation
{
    /// <summary>Rotates about z, then x, then y.</summary>
    public static Quaternion Euler(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(Maths.ToRadians(y), Maths.ToRadians(x), Maths.ToRadians(z));

    public static Quaternion Euler(Vector3 angles) => Euler(angles.X, angles.Y, angles.Z);

    /// <summary>Returns the angles that <see cref="Euler(Vector3)"/> takes, each 0 to 360.</summary>
    public static Vector3 ToEuler(Quaternion rotation)
    {
        var q = Quaternion.Normalize(rotation);
        var sinX = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        var x = MathF.Asin(sinX);
        float y, z;
        if (MathF.Abs(sinX) > .99999f)
        {
            // Looking straight up or down, y and z rotate about the same axis; y takes the whole angle.
            y = MathF.Atan2(2 * (q.W * q.Y - q.X * q.Z), 1 - 2 * (q.Y * q.Y + q.Z * q.Z));
            z = 0;
        }
        else
        {
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new(Circle(x), Circle(y), Circle(z));

        static float Circle(float radians) => Maths.Repeat(Maths.ToDegrees(radians), 360);
    }

    public static Quaternion About(Vector3 axis, float angle)
    {
        axis = Maths.Normalize(axis);
        return axis == Vector3.Zero ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(axis, Maths.ToRadians(angle));
    }

    /// <summary>
    /// Rotates forward (z) to a direction and keeps up as close to <paramref name="up"/> as possible. Returns the identity
    /// for a direction without length.
    /// </summary>
    public static Quaternion Look(Vector3 forward, Vector3? up = null)
    {
        forward = Maths.Normalize(forward);
        if (forward == Vector3.Zero) return Quaternion.Identity;
        var right = Maths.Normalize(Vector3.Cross(up ?? Vector3.UnitY, forward));
        if (right == Vector3.Zero) return FromTo(Vector3.UnitZ, forward);
        var above = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new(
            right.X, right.Y, right.Z, 0,
            above.X, above.Y, above.Z, 0,
            forward.X, forward.Y, forward.Z, 0,
            0, 0, 0, 1));
    }

    /// <summary>Returns the shortest rotation from one direction to another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = Maths.Normalize(from);
        to = Maths.Normalize(to);
        var cosine = Vector3.Dot(from, to);
        if (cosine < -.999999f)
        {
            // For 180 degrees there is no shortest rotation; any axis perpendicular to the direction will do.
            var across = Vector3.Cross(MathF.Abs(from.X) < .9f ? Vector3.UnitX : Vector3.UnitY, from);
            return Quaternion.CreateFromAxisAngle(Vector3.Normalize(across), MathF.PI);
        }
        var axis = Vector3.Cross(from, to);
        return Quaternion.Normalize(new(axis, 1 + cosine));
    }
}
