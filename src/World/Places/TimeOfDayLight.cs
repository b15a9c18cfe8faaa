using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>The time of day on the strip. All lamps are lit at each of them.</summary>
public enum TimeOfDay
{
    Night,

    /// <summary>The last half hour of sunlight, with the sun over the end of the road.</summary>
    Evening,

    /// <summary>The first half hour of sunlight, with the sun behind the cars.</summary>
    Morning,
}

/// <summary>Sun and sky of a time of day, in linear light, and the colour grading of the finished picture.</summary>
/// <param name="SkySun">Sky colour at the horizon below the sun.</param>
/// <param name="SkyAway">Sky colour at the opposite horizon.</param>
/// <param name="SkyMiddle">Sky colour above the horizon, on both sides.</param>
/// <param name="SkyHigh">Sky colour overhead.</param>
internal sealed record TimeOfDayLight(Vector3 ToSun, Color Sun, Color SkySun, Color SkyAway, Color SkyMiddle, Color SkyHigh, ColorCorrectionAsset Grade)
{
    /// <summary>Grading for the night: shadows stay blue, lamps glow nearly white.</summary>
    private static readonly ColorCorrectionAsset Neon = new(new()
    {
        Saturation = 1.08f,
        Contrast = .06f,
        ShadowColor = new(.485f, .495f, .53f),
        HighlightColor = new(.51f, .50f, .49f),
    });

    /// <summary>Golden highlights over teal shadows.</summary>
    private static readonly TimeOfDayLight Evening = new(
        new(.9915f, .0773f, .104f), new(1, .54f, .25f), new(1.25f, .52f, .15f), new(.27f, .23f, .44f), new(.92f, .36f, .35f), new(.10f, .17f, .42f),
        new(new() { Saturation = 1.08f, Contrast = .07f, ShadowColor = new(.45f, .505f, .545f), HighlightColor = new(.53f, .50f, .465f) }));

    /// <summary>A rose horizon below a clear blue sky.</summary>
    private static readonly TimeOfDayLight Morning = new(
        new(-.73f, .36f, .58f), new(1, .72f, .42f), new(1.2f, .85f, .50f), new(.82f, .56f, .50f), new(.34f, .54f, .78f), new(.085f, .27f, .62f),
        new(new() { Saturation = 1.06f, Contrast = .05f, ShadowColor = new(.47f, .50f, .55f), HighlightColor = new(.515f, .50f, .48f) }));

    /// <summary>Shaders see the evening's sun and sky at night too; only the grading differs.</summary>
    private static readonly TimeOfDayLight Night = Evening with { Grade = Neon };

    public static TimeOfDayLight Of(TimeOfDay hour) => hour switch { TimeOfDay.Evening => Evening, TimeOfDay.Morning => Morning, _ => Night };

    public void SetSky()
    {
        Graphics.Globals.Set("_SkySun", SkySun);
        Graphics.Globals.Set("_SkyAway", SkyAway);
        Graphics.Globals.Set("_SkyMiddle", SkyMiddle);
        Graphics.Globals.Set("_SkyHigh", SkyHigh);
    }
}
