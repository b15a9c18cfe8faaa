using System.Numerics;
using Game.Debug;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Utilities;
using QVX.Customizer;
using QVX.Net;
using QVX.Render;
using Vantra;

namespace QVX.Race;

/// <summary>
/// Runs the race of its scene: has the cars built and places them, plays the scripted burnout, and detects the finish. Must be on a root
/// of the scene, where others look for it.
/// </summary>
[RunOrder(FrameStage.LateUpdate, Order)]
public sealed partial class DragRace : Component, ISimulationSteps
{
    /// <summary>After the cars have moved, before cameras and instruments look at them.</summary>
    public const int Order = 10;

    public const string CarColliderTag = "VirtualCameraCameraCollider";

    private const string SceneCar = "mizara_kado";

    private readonly List<CarBehaviour> _behaviours = [];
    private IDragRaceMode _dragRaceProvider = new OfflineDragRaceProvider();
    private RaceGraphicsController? _graphicsController;
    private RaceEnvironment? _environment;
    private CarLightsSetter? _carLightsSetter;
    private CarUnderglowLightProbesApplier? _carUnderglowLightProbesApplier;
    private bool _hasBegun, _isFinished;

    public enum TypeServer
    {
        Offline = 0,
        Local = 1,
        Remote = 2,
        Lobby = 3,
    }

    /// <summary>The race of the loaded scene; none elsewhere.</summary>
    public static DragRace? Current
    {
        get => GameLoop.Current.Part<Shared>().Race;
        private set => GameLoop.Current.Part<Shared>().Race = value;
    }

    public static bool IsRunning => Current is not null;

    private sealed class Shared
    {
        public DragRace? Race { get; set; }
    }

    // Where the front axles stand. Only x and z count.
    [Authored] public required Transform StartPoint { get; init; }
    [Authored] public required Transform StartPointOpponent { get; init; }
    [Authored] public required Transform BurnoutPoint { get; init; }
    [Authored] public required Transform BurnoutPointOpponent { get; init; }

    // Where the lamps of the start tree detect a car. Only x counts.
    [Authored] public required Transform PreStagePoint { get; init; }
    [Authored] public required Transform StagePoint { get; init; }

    /// <summary>Where the start light of the scene is placed.</summary>
    [Authored] public required Transform TrafficLightRoot { get; init; }

    // The rest is for races that developers start directly in their scene.
    [Authored] public TypeServer Server { get; set; }

    // Address of a server that a developer has started. Its key is NetCommon.DefaultKey.
    [Authored] public string Ip { get; set; } = "127.0.0.1";
    [Authored] public int Port { get; set; } = NetCommon.DefaultPort;

    // Milliseconds and per cent, to try a bad connection.
    [Authored] public int MinLatency { get; set; }
    [Authored] public int MaxLatency { get; set; }
    [Authored] public int LostChance { get; set; }

    public IDragRaceMode DragRaceProvider => _dragRaceProvider;

    /// <summary>Whether the race runs on a server, against a rival somewhere else.</summary>
    public bool IsOnline { get; private set; }

    /// <summary>Id from the back end; null or empty for a race that it did not grant.</summary>
    public string? RaceId { get; private set; }

    /// <summary>Set by the launcher. A scene that is opened directly creates them when it starts.</summary>
    public RaceSettings? RaceSettings { get; set; }

    /// <summary>Handles the result and the end of this race.</summary>
    public IRaceExit Exit { get => field ?? RaceDependencies.Current.Exit; set; }

    /// <summary>Look of the rival's car; null for a random one.</summary>
    public Customize? OpponentCustomization { get; set; }

    /// <summary>False while a lesson has not reached the gears yet.</summary>
    public bool GearUpEnabled { get; set; } = true;

    /// <summary>Set to request a shift from outside the instruments, which then carry it out.</summary>
    public bool IsGearUpRequested { get; set; }

    /// <summary>Whether the cars stand in their places.</summary>
    public bool IsSetUp { get; private set; }

    /// <summary>Whether the loading screen is gone, so that the film can begin.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>Whether the car stands on the line until the player launches it.</summary>
    public bool WaitsForLaunch => RaceSettings is { IsManualStart: true } && _dragRaceProvider.RaceIsMovedToStart &&
        _dragRaceProvider.PlayerCar?.Vyro?.CommonCar is { IsStarted: false, IsFalseStart: false };

    /// <summary>Whether leaving costs the player a ticket. Before the race begins, they get it back.</summary>
    public bool HasSpentTicket => _hasBegun && RaceSettings?.RaceBalance is { TicketCost: > 0 };

    /// <summary>Whether the player can drive.</summary>
    public bool HasInstruments { get; private set; }

    public Vector3 FinishPosition => new(StartPoint.Position.X + DistanceUtils.ToValue(RaceSettings!.RaceDistance), 0, 0);

    event Action<long>? ISimulationSteps.OnFixedUpdate
    {
        add => _dragRaceProvider.Logic.OnFixedUpdate += value;
        remove => _dragRaceProvider.Logic.OnFixedUpdate -= value;
    }

    /// <summary>Sets up a race on this device. Called by the launcher, before the first frame.</summary>
    public void SetupSettings(string? raceId, RaceSettings raceSettings) => (RaceId, RaceSettings, Server) = (raceId, raceSettings, TypeServer.Offline);

    /// <summary>Sets up a race whose server the launcher has found. Called before the first frame.</summary>
    public void StartRemoteRace(DragRaceProvider remoteDragRaceProvider, RaceSettings raceSettings)
    {
        (_dragRaceProvider, RaceSettings, IsOnline) = (remoteDragRaceProvider, raceSettings, true);
        remoteDragRaceProvider.SetupLights(_carLightsSetter, _carUnderglowLightProbesApplier);
    }

    protected override void OnWake()
    {
        Current = this;
        _graphicsController = Scenes.Find<RaceGraphicsController>();
        _carUnderglowLightProbesApplier = Scenes.Find<CarUnderglowLightProbesApplier>();
        _environment = Scenes.Find<RaceEnvironment>();
        _carLightsSetter = _environment?.CarLightsSetter;
    }

    protected override void OnStart()
    {
        try
        {
            if (IsOnline) _dragRaceProvider.Start(StartRace);
            else StartHere();
        }
        catch (Exception e)
        {
            GiveUp(e);
        }
    }

    protected override void LateUpdate()
    {
        if (!IsSetUp) return;
        var race = _dragRaceProvider;
        race.Loop.TimeScale = race.Logic.TimeScale * GameTime.Scale;
        if (!_hasBegun && race.RaceIsPrepared)
        {
            _hasBegun = true;
            Exit.BeginRace();
        }
        for (var i = 0; i < race.Cars.Count; i++) race.Cars[i].UpdateFx();
        CheckFinish();
        _behaviours.RemoveAll(static behaviour => behaviour.Update());
    }

    /// <summary>Ends the race because the player has left, even if its scene is still behind other screens: it stops, is silent, and is not settled.</summary>
    public void End()
    {
        Enabled = false;
        Exit.End();
        _dragRaceProvider.Stop();
        RaceDependencies.Current.Sound.StopEnvironment();
        if (Services.RaceEvents.RunningRace == this) Services.RaceEvents.RunningRace = null;
    }

    /// <summary>Leaves the race after an error, so that the player is not stuck in a scene without one.</summary>
    private void GiveUp(Exception error)
    {
        Log.Error(error, this);
        Exit.Leave();
    }

    protected override void OnDestroy()
    {
        _dragRaceProvider.Stop();
        RaceDependencies.Current.Sound.StopEnvironment();
        if (Services.RaceEvents.RunningRace == this) Services.RaceEvents.RunningRace = null;
        if (Current == this) Current = null;
    }
}
