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
    private static readonly Vector3 ToSun = new(.988f, .139f, .07f);
    private static readonly Color SunColor = new(1, .47f, .22f);

    public static SceneObject Create()
    {
        DirectionalLight masts = new() { Color = MastWhite }, left = new() { Color = Cyan }, right = new() { Color = Pink }, sun = new() { Color = SunColor };
        var sunPath = new SceneObject("sun") { sun };
        sunPath.Transform.LocalRotation = Rotation.Look(-ToSun);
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
