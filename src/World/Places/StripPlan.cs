using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Dimensions of the strip in metres. It runs along +x from the start at 0; its left side is +z.</summary>
public static class StripPlan
{
    public const float Begin = -110, End = 640;
    public const float Finish = 401;

    /// <summary>Default length of the road behind the finish; a race sets its own.</summary>
    public const float RunOut = 240;

    /// <summary>Distance of each lane's centre from the middle of the road.</summary>
    public const float Lane = 2.25f;
    public const float Wall = 8.2f;

    /// <summary>Masts stand in pairs; their light pools are computed from the same numbers (<c>_Masts</c>).</summary>
    public const float MastPeriod = 46, FirstMast = 12, MastHeight = 12, MastLamp = 12.6f;

    public const float RailPeriod = 14, RailLength = 11.5f;
    public const float StandPeriod = 52, StandLength = 46, FirstStand = -84;

    public static readonly Vector4 Masts = new(MastPeriod, FirstMast, MastHeight, MastLamp);

    // Linear light.
    public static readonly Color Cyan = new(.024f, .69f, 1), Pink = new(1, .028f, .235f);
    public static readonly Color Steel = new(.03f, .031f, .036f);
    public static readonly Color MastWhite = new(1, .97f, .92f), TubeWhite = new(.93f, .96f, 1);

    /// <summary>
    /// Returns all x from the beginning of the strip to a limit that are a whole number of periods away from <paramref name="phase"/>.
    /// </summary>
    public static IEnumerable<float> Along(float period, float phase, float to)
    {
        for (var x = phase + MathF.Ceiling((Begin - phase) / period) * period; x <= to; x += period) yield return x;
    }
}
