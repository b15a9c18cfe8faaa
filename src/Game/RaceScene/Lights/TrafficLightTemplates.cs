using Vantra;
using Vantra.Ui;

namespace QVX.Race.TrafficLight;

/// <summary>The start lights that configuration records name.</summary>
internal static class TrafficLightTemplates
{
    [Address("TrafficLights/Countdown")]
    private static SceneObject Countdown()
    {
        var go = new SceneObject("go", active: false) { Place.Fill(), new GoWord() };
        return new("countdown")
        {
            Place.Fill(),
            new TrafficLight(),
            new SceneObject("digits") { Place.Fill(), new LampsCountdownUi { Type = TrafficLightLamp.CountDownDigits } },
            new SceneObject("start") { Place.Fill(), new LampsUi { Type = TrafficLightLamp.CountDownGo, On = [go] } },
            go,
        };
    }
}
