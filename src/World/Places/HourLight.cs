using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>All lamps burn at each of them.</summary>
public enum StripHour
{
    Night,

    /// <summary>The last half hour of sun, over the end of the road.</summary>
    Evening,

    /// <summary>The first one, behind the cars.</summary>
    Morning,
}

/// <summary>The sun and the sky of an hour, in linear light, and what the finished picture makes of its colours.</summary>
/// <param name="SkySun">At the horizon below the sun.</param>
/// <param name="SkyAway">At the horizon opposite it.</param>
/// <param name="SkyMiddle">Above both.</param>
/// <param name="SkyHigh">Overhead.</param>
internal sealed record HourLight(Vector3 ToSun, Color Sun, Color SkySun, Color SkyAway, Color SkyMiddle, Color SkyHigh, ColorCorrectionAsset Grade)
{
    /// <summary>Dark stays blue, lamps glow from white up.</summary>
    private static readonly ColorCorrectionAsset Neon = new(new()
    {
        Saturation = 1.08f,
        Contrast = .06f,
        ShadowColor = new(.485f, .495f, .53f),
        HighlightColor = new(.51f, .50f, .49f),
    });

    /// <summary>Gold over teal.</summary>
    private static readonly HourLight Evening = new(
        new(.9915f, .0773f, .104f), new(1, .54f, .25f), new(1.25f, .52f, .15f), new(.27f, .23f, .44f), new(.92f, .36f, .35f), new(.10f, .17f, .42f),
        new(new() { Saturation = 1.08f, Contrast = .07f, ShadowColor = new(.45f, .505f, .545f), HighlightColor = new(.53f, .50f, .465f) }));

    /// <summary>Rose over a clear blue.</summary>
    private static readonly HourLight Morning = new(
        new(-.73f, .36f, .58f), new(1, .72f, .42f), new(1.2f, .85f, .50f), new(.82f, .56f, .50f), new(.34f, .54f, .78f), new(.085f, .27f, .62f),
        new(new() { Saturation = 1.06f, Contrast = .05f, ShadowColor = new(.47f, .50f, .55f), HighlightColor = new(.515f, .50f, .48f) }));

    /// <summary>What shaders know of the sun at night is that of the evening before.</summary>
    private static readonly HourLight Night = Evening with { Grade = Neon };

    public static HourLight Of(StripHour hour) => hour switch { StripHour.Evening => Evening, StripHour.Morning => Morning, _ => Night };

    public void SetSky()
    {
        Graphics.Globals.Set("_SkySun", SkySun);
        Graphics.Globals.Set("_SkyAway", SkyAway);
        Graphics.Globals.Set("_SkyMiddle", SkyMiddle);
        Graphics.Globals.Set("_SkyHigh", SkyHigh);
    }
}
