using System.Numerics;
using QVX.Render;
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

    /// <summary>Switches the tree that every strip has.</summary>
    [Address("TrafficLights/Drag")]
    private static SceneObject Drag() => new("drag tree")
    {
        new TrafficLight(),
        new LampsTree { Type = TrafficLightLamp.RacePlayerPreStage, Lamp = StartLamp.PreStage, IsLeft = true },
        new LampsTree { Type = TrafficLightLamp.RacePlayerStage, Lamp = StartLamp.Stage, IsLeft = true },
        new LampsTree { Type = TrafficLightLamp.RaceOpponentPreStage, Lamp = StartLamp.PreStage, IsLeft = false },
        new LampsTree { Type = TrafficLightLamp.RaceOpponentStage, Lamp = StartLamp.Stage, IsLeft = false },
        new LampsTree { Type = TrafficLightLamp.RaceLineFirst, Lamp = StartLamp.FirstAmber },
        new LampsTree { Type = TrafficLightLamp.RaceLineSecond, Lamp = StartLamp.SecondAmber },
        new LampsTree { Type = TrafficLightLamp.RaceLineThird, Lamp = StartLamp.ThirdAmber },
        new LampsTree { Type = TrafficLightLamp.RacePlayerStart, Lamp = StartLamp.Green, IsLeft = true },
        new LampsTree { Type = TrafficLightLamp.RaceOpponentStart, Lamp = StartLamp.Green, IsLeft = false },
        new LampsTree { Type = TrafficLightLamp.RacePlayerFalseStart, Lamp = StartLamp.Red, IsLeft = true },
        new LampsTree { Type = TrafficLightLamp.RaceOpponentFalseStart, Lamp = StartLamp.Red, IsLeft = false },
    };

    /// <summary>Three large lamps on a beam across the road.</summary>
    [Address("TrafficLights/Classic")]
    private static SceneObject Classic()
    {
        var light = new SceneObject("classic light")
        {
            new TrafficLight(),
            Build.Boxes("beam",
                Build.Box(new(16, 2.7f, 9), new(.1f, 2.7f, .1f), StripPlan.Steel), Build.Box(new(16, 2.7f, -9), new(.1f, 2.7f, .1f), StripPlan.Steel),
                Build.Box(new(16, 5.3f, 0), new(.1f, .1f, 9), StripPlan.Steel), Build.Box(new(16, 5.3f, 0), new(.08f, .42f, 1.3f), StripPlan.Steel)),
        };
        light.Add(Lamp(TrafficLightLamp.ClassicRed, .8f, new(1, .03f, .03f), isOn: true));
        light.Add(Lamp(TrafficLightLamp.ClassicYellow, 0, new(1, .42f, .03f)));
        light.Add(Lamp(TrafficLightLamp.ClassicGreen, -.8f, new(.12f, 1, .10f)));
        return light;
    }

    private static SceneObject Lamp(TrafficLightLamp type, float z, Color color, bool isOn = false)
    {
        var face = new MeshRenderer { Mesh = Shapes.Box, Material = new("World/Lamp") { Color = color } };
        var lamp = new SceneObject($"{type}") { face, new LampsScene { Type = type, IsOn = isOn, MeshRenderers = [face], OnEmission = 9 } };
        lamp.Transform.LocalScale = new(.02f, .3f, .3f);
        // The root stands at the tree's place, the beam further on.
        lamp.Transform.LocalPosition = new(16 - RaceScenes.LightX - .1f, 5.3f, z);
        return lamp;
    }
}
