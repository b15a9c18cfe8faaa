using System.Numerics;

namespace QVX.Cloud.Shared.Extensions;

public static class MathfVector2
{
    /// <summary>Returns the angle from the x axis in degrees, negative below it; 0 for a vector without length.</summary>
    public static float AngleX(Vector2 vector)
    {
        float length = vector.Length();
        if (length < 1e-15f)
            return 0;
        float angle = float.RadiansToDegrees((float)Math.Acos(Math.Clamp(vector.X / length, -1, 1)));
        return vector.Y < 0 ? -angle : angle;
    }

    public static float AngleXFromTo(Vector2 from, Vector2 to) => AngleX(to - from);
}
