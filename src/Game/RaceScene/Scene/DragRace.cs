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
/// Runs the race of its scene: has the cars built and places them, lets the scripted burnout play, and notices the finish.
/// A root of the scene, where others look for it.
/// </summary>
[RunOrder(FrameStage.LateUpdate, Order)]
public sealed partial class DragRace : Component, IRaceSteps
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
        get => GameLoop.Current.Part<Living>().Race;
        private set => GameLoop.Current.Part<Living>().Race = value;
    }

    public static bool IsRunning => Current is not null;

    private sealed class Living
    {
        public DragRace? Race { get; set; }
    }

    // Where the front axles stand. Only x and z count.
    [Authored] public required Transform StartPoint { get; init; }
    [Authored] public required Transform StartPointOpponent { get; init; }
    [Authored] public required Transform BurnoutPoint { get; init; }
    [Authored] public required Transform BurnoutPointOpponent { get; init; }

    // At which the lamps of a drag light notice a car. Only x counts.
    [Authored] public required Transform PreStagePoint { get; init; }
    [Authored] public required Transform StagePoint { get; init; }

    /// <summary>Where the start light of the scene is placed.</summary>
    [Authored] public required Transform TrafficLightRoot { get; init; }

    // The rest serves a race that is started in its scene.
    [Authored] public TypeServer Server { get; set; }

    // Of a server that a developer has started. NetCommon.DefaultKey opens it.
    [Authored] public string Ip { get; set; } = "127.0.0.1";
    [Authored] public int Port { get; set; } = NetCommon.DefaultPort;

    // Milliseconds and per cent, to try a bad connection.
    [Authored] public int MinLatency { get; set; }
    [Authored] public int MaxLatency { get; set; }
    [Authored] public int LostChance { get; set; }

    public IDragRaceMode DragRaceProvider => _dragRaceProvider;

    /// <summary>Against a player somewhere else.</summary>
    public bool IsOnline { get; private set; }

    /// <summary>The back end's; none or empty for a race that it did not grant.</summary>
    public string? RaceId { get; private set; }

    /// <summary>A launcher's. A scene that is opened by itself makes them when it starts.</summary>
    public RaceSettings? RaceSettings { get; set; }

    /// <summary>Where this race leads to.</summary>
    public IRaceExit Exit { get => field ?? RaceNeighbours.Current.Exit; set; }

    /// <summary>None draws one.</summary>
    public Customize? OpponentCustomization { get; set; }

    /// <summary>Off while a lesson has not come to the gears.</summary>
    public bool GearUpEnabled { get; set; } = true;

    /// <summary>Somebody has pressed the shift elsewhere; the instruments take it.</summary>
    public bool IsGearUpAsked { get; set; }

    /// <summary>The cars stand in their places.</summary>
    public bool IsSetUp { get; private set; }

    /// <summary>No screen hides them any more: the film begins.</summary>
    public bool IsUncovered { get; private set; }

    /// <summary>The car stands on the line until its driver launches it.</summary>
    public bool WaitsForLaunch => RaceSettings is { IsManualStart: true } && _dragRaceProvider.RaceIsMovedToStart &&
        _dragRaceProvider.PlayerCar?.Vyro?.CommonCar is { IsStarted: false, IsFalseStart: false };

    /// <summary>Until it begins, who leaves it gets his ticket back.</summary>
    public bool HasSpentTicket => _hasBegun && RaceSettings?.RaceBalance is { TicketCost: > 0 };

    /// <summary>The player can drive.</summary>
    public bool HasInstruments { get; private set; }

    public Vector3 FinishPosition => new(StartPoint.Position.X + DistanceUtils.ToValue(RaceSettings!.RaceDistance), 0, 0);

    event Action<long>? IRaceSteps.OnFixedUpdate
    {
        add => _dragRaceProvider.Logic.OnFixedUpdate += value;
        remove => _dragRaceProvider.Logic.OnFixedUpdate -= value;
    }

    /// <summary>A launcher hands over a race on this device, before the first frame.</summary>
    public void SetupSettings(string? raceId, RaceSettings raceSettings) => (RaceId, RaceSettings, Server) = (raceId, raceSettings, TypeServer.Offline);

    /// <summary>A launcher hands over a race whose server it has found, before the first frame.</summary>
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

    /// <summary>The player has gone. His race goes with him, also while its scene still stands behind other screens: nobody drives on, nothing is heard, and nothing is settled.</summary>
    public void End()
    {
        Enabled = false;
        Exit.End();
        _dragRaceProvider.Stop();
        RaceNeighbours.Current.Sound.StopPlace();
        if (Services.RaceEvents.Running == this) Services.RaceEvents.Running = null;
    }

    /// <summary>Nobody shall be left standing in a scene where nothing comes.</summary>
    private void GiveUp(Exception error)
    {
        Log.Error(error, this);
        Exit.Leave();
    }

    protected override void OnDestroy()
    {
        _dragRaceProvider.Stop();
        RaceNeighbours.Current.Sound.StopPlace();
        if (Services.RaceEvents.Running == this) Services.RaceEvents.Running = null;
        if (Current == this) Current = null;
    }
}
