using QVX.Race.TrafficLight;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using QVX.Sound;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Builds the drag strip for the length and the weather of its race. Its start tree counts down in every race, beside any other light, and
/// sinks into the road after the start.
/// </summary>
internal sealed class StripTrack : Component, IRaceTrack
{
    /// <summary>The race times a car's body from the start line on. The front axle, which stood there, is this far short of the distance then.</summary>
    public const float AxleMetres = 1.3f;

    /// <summary>Metres behind the finish. The fastest car stops 540 m after a half mile, and upgrades carry it further.</summary>
    private const float RunOut = 800;

    private const float SinkDelay = .7f, SinkSeconds = .8f;

    private LightTree? _tree;

    [Authored] public required DragRace Race { get; init; }
    [Authored] public TimeOfDay Hour { get; init; }

    public void Prepare(float distance, bool isWetAsphalt)
    {
        Object.Add(StripWorld.Create(distance - AxleMetres, RunOut, Hour, isDry: !isWetAsphalt));
        Object.Add(StripSounds.Create());
        _tree = Object.GetBelow<LightTree>();
        if (Race.RaceSettings!.TrafficLightBalance is DragTrafficLightBalance) return;

        var light = Assets.Load<SceneObject>("TrafficLights/Drag")!.Copy();
        Object.Add(light);
        light.Get<TrafficLight.TrafficLight>()!.Setup(new LogicTrafficLightDragRace(
            Race.DragRaceProvider, new() { DelaySecondYellow = .5f, DelayThirdYellow = .5f, DelayGreen = .5f }, Race.PreStagePoint.Position, Race.StagePoint.Position));
    }

    protected override void Update()
    {
        if (!Race.IsSetUp || _tree is null || !Race.DragRaceProvider.RaceIsStarted) return;
        _tree.SinkDepth = LightTree.MaxSinkDepth * Math.Clamp((Race.DragRaceProvider.RaceTime - SinkDelay) / SinkSeconds, 0, 1);
    }
}
