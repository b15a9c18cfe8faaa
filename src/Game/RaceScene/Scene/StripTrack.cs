using QVX.Race.TrafficLight;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using QVX.Sound;
using Vantra;

namespace QVX.Race;

/// <summary>
/// The drag strip as long as its race, wet or dry. Its tree counts down in every race, whatever other light there is, and
/// sinks into the road once the cars are away.
/// </summary>
internal sealed class StripTrack : Component, IRaceTrack
{
    /// <summary>The race times a car's body from the line on; its front axle, which stood on the line, arrives that much short.</summary>
    public const float AxleMetres = 1.3f;

    /// <summary>The fastest car comes to rest 540 m behind a half mile, and upgrades carry it further.</summary>
    private const float RunOut = 800;

    private const float SinkDelay = .7f, SinkSeconds = .8f;

    private LightTree? _tree;

    [Authored] public required DragRace Race { get; init; }
    [Authored] public StripHour Hour { get; init; }

    public void Prepare(float distance, bool isWetAsphalt)
    {
        Graphics.Globals.Set("_Dryness", isWetAsphalt ? 0 : 1);
        Object.Add(StripWorld.Create(distance - AxleMetres, RunOut, Hour));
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
        _tree.Sunk = LightTree.Deepest * Math.Clamp((Race.DragRaceProvider.RaceTime - SinkDelay) / SinkSeconds, 0, 1);
    }
}
