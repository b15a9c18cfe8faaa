using Vantra;
using static QVX.Render.StripPlan;

namespace QVX.Render;

/// <summary>
/// Creates the lights of a location: masts, both rails, and the sun of the time of day. Every location needs them, also indoors: shader
/// globals keep their last values after the location that set them is gone.
/// </summary>
internal static class LocationLights
{
    public static SceneObject Create(TimeOfDay hour = TimeOfDay.Night)
    {
        var light = TimeOfDayLight.Of(hour);
        DirectionalLight masts = new() { Color = MastWhite }, left = new() { Color = Cyan }, right = new() { Color = Pink }, sun = new() { Color = light.Sun };
        var sunPath = new SceneObject("sun") { sun };
        sunPath.Transform.LocalRotation = Rotation.Look(-light.ToSun);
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
