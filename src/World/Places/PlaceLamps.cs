using System.Numerics;
using Vantra;
using static QVX.Render.StripPlan;

namespace QVX.Render;

/// <summary>
/// The colours of masts and rails, and the evening's sun. Every place brings them, indoors too: what shaders were told last outlives
/// the place that said it.
/// </summary>
internal static class PlaceLamps
{
    private static readonly (Vector3 ToSun, Color Color) Evening = (new(.988f, .139f, .07f), new(1, .47f, .22f)), Morning = (new(-.968f, .22f, .12f), new(1, .66f, .4f));

    public static SceneObject Create(StripHour hour = StripHour.Night)
    {
        var (toSun, sunColor) = hour == StripHour.Morning ? Morning : Evening;
        DirectionalLight masts = new() { Color = MastWhite }, left = new() { Color = Cyan }, right = new() { Color = Pink }, sun = new() { Color = sunColor };
        var sunPath = new SceneObject("sun") { sun };
        sunPath.Transform.LocalRotation = Rotation.Look(-toSun);
        return new("lamps")
        {
            new SceneObject("masts") { masts },
            new SceneObject("left rail") { left },
            new SceneObject("right rail") { right },
            sunPath,
            new LocationRenderSettings { LightSource1 = masts, LightSource2 = left, LightSource3 = right, SunPathLightSource = sun },
        };
    }
}
