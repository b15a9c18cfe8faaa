using System.Net.Sockets;
using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Customizer;
using QVX.Net.Packets;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using CarState = QVX.Cloud.Shared.Data.CarState;

namespace QVX.Race;

/// <summary>A race that runs on a server. The client simulates it as well, and is corrected; times and outcome are the server's.</summary>
public abstract class OnlineDragRaceProvider : DragRaceProvider, IRaceCarBuilder
{
    private const int MaxCars = 2;

    /// <summary>Milliseconds without a packet. A running server answers every second.</summary>
    private const float SilenceLimit = 3000;

    /// <summary>Timeout for the arrival of the cars. The player cannot leave while waiting for them, and the server may have hung.</summary>
    private static readonly TimeSpan StartTimeout = TimeSpan.FromSeconds(60);

    private RaceClient? _raceClient;
    private bool _isActivated, _isOver;
    private Action<float, bool, bool>? _onStart;
    private long _startedAt;
    private SceneObject? _poll;

    private Action? _lastControl, _waitingControl;

    /// <summary>The tick from which on the last control has certainly left the client.</summary>
    private long _nextControlTick;

    public override IMainLoop Loop => Client.Loop;
    public override DragRaceLogic Logic => Client.Updater.DragRace;
    public override CarBuilder.CarData? PlayerCar => CarList.ElementAtOrDefault(Client.Updater.OwnCarIndex);
    public override CarBuilder.CarData? OpponentCar => CarList.ElementAtOrDefault(Client.Updater.OwnCarIndex == 0 ? 1 : 0);
    public override float PlayerFinishedTime => Client.GetFinishedTimeByServer(Simulated(PlayerCar));
    public override float OpponentFinishedTime => Client.GetFinishedTimeByServer(Simulated(OpponentCar));
    public override bool RaceIsFinished => Client.RaceIsFinished;

    /// <summary>Whether the server has stopped answering. The race continues here meanwhile, but perhaps nowhere else.</summary>
    public bool IsServerSilent => !_isOver && _raceClient is { RaceIsFinished: false, Client.Peer.MillisecondsSinceLastPacket: > SilenceLimit };

    /// <summary>Milliseconds; 0 before there is a server.</summary>
    public int Ping => _raceClient?.Client.Peer?.Ping ?? 0;

    protected RaceClient Client => _raceClient ?? throw new InvalidOperationException("The race client has not been set up.");

    /// <param name="minLatency">Milliseconds, to simulate a bad connection; <paramref name="lostChance"/> is in per cent.</param>
    public void SetupClient(string playerId, IRaceServerProvider provider, int minLatency, int maxLatency, int lostChance)
    {
        _raceClient = new(provider, playerId, RaceDependencies.Current.Network);
        if (minLatency != 0 || maxLatency != 0 || lostChance != 0) _raceClient.Client.SimulateLatency(minLatency, maxLatency, lostChance);
    }

    public override void Start(Action<float, bool, bool> onStart)
    {
        (_onStart, _startedAt) = (onStart, Client.Client.Clock.GetTimestamp());
        Client.OnRaceInited += OnStartGame;
        Client.OnAuthConnected += OnAuth;
        Client.OnConnectionLost += OnDisconnected;
        try
        {
            Client.Run(this);
        }
        catch (Exception e) when (e is SocketException or IOException or ArgumentException) // unknown address, or no network
        {
            Log.Warning($"The race server cannot be reached: {e.Message}");
            GiveUp();
            return;
        }
        _poll = new("race client") { new ClientPoll { Race = this } };
        Scenes.Persistent.Add(_poll);
    }

    public override void Stop()
    {
        _isOver = true; // set first: ending the race ourselves is not a lost connection
        if (_poll.Exists()) _poll.Destroy();
        _raceClient?.Stop().Forget();
    }

    public override void ActivateGame()
    {
        if (_isActivated) return;
        _isActivated = true;
        Client.SendReady();
    }

    public override void ActivateNitro() => ApplyControl(Client.ApplyNitro);
    public override void GearUp() => ApplyControl(Client.ApplyGearUp);
    public override void ApplyBurnoutAccel(Fix64 value) => Client.ApplyBurnoutAccel(value);
    public override void ApplyBurnout(Fix64 value) => Client.ApplyBurnout(value);
    public override void StartCar() => ApplyControl(Client.StartCar);

    async Task<CommonCar> IRaceCarBuilder.BuildCar(RaceParametersPacket.RaceCar car, bool isWetAsphalt)
    {
        // Checked because the name becomes part of a path.
        var balance = GameContent.Balance!;
        if (CarList.Count >= MaxCars || !Array.Exists(balance.Cars, known => known.AssetName == car.Name))
            throw new InvalidDataException($"The race server sent an invalid car: \"{car.Name}\".");

        var owner = string.IsNullOrEmpty(car.CarObjectId) ? null : Services.Server.CarPlayerMap[car.CarObjectId];
        var state = owner is null ? null : await FetchState(owner, car.CarObjectId!);
        var driver = GameContent.City.FindDriver(owner); // drivers of the simulated city have the same look and number plate in every race
        var look = driver is null ? CarCustomizer.CreateRandom(car.Name!, balance.Rims) : CampaignRival.GetCarLook(driver.FullName, car.Name);
        var parameters = RaceClient.CarParams.From(car, isWetAsphalt, state, balance.GetBotDifficulty(RaceMode.PvP), look);
        var built = RaceCarBuilder.ClientCreateCar(parameters with { PlateOwner = driver?.FullName ?? car.CarObjectId }, LightsSetter);
        CarList.Add(built);
        return built.Vyro!.CommonCar;
    }

    private static async Task<CarState> FetchState(string owner, string carObjectId)
    {
        var answer = await Services.Server.GetCarState(owner, carObjectId);
        var car = answer.CarStateObject ?? throw new InvalidDataException("The back end returned no data for a car in the race.");
        car.State.Initialize(car.Id, Services.ContextInitializer);
        return car.State;
    }

    /// <summary>The client sends one control per tick, and a second one would replace the first. If the player presses both at once, one waits.</summary>
    private void ApplyControl(Action control)
    {
        if (Loop.FixedTick < _nextControlTick)
        {
            if (control != _lastControl) _waitingControl = control;
            return;
        }
        (_lastControl, _nextControlTick) = (control, Loop.FixedTick + 2);
        control();
    }

    private void ApplyWaitingControl()
    {
        if (_waitingControl is not { } control || Loop.FixedTick < _nextControlTick) return;
        _waitingControl = null;
        ApplyControl(control);
    }

    private void OnAuth(bool success)
    {
        if (success) ActivateGame();
    }

    private void OnStartGame(float distance, bool isWetAsphalt, bool isBurnout)
    {
        Client.OnRaceInited -= OnStartGame;
        if (!float.IsFinite(distance) || distance <= 0) throw new InvalidDataException($"The race server sent an invalid distance: {distance} m.");
        SetupRace(distance, isWetAsphalt ? Surface.WET_ASPHALT : Surface.ASPHALT, isBurnout);
        var start = _onStart;
        _onStart = null;
        start?.Invoke(Distance, IsWetAsphalt, IsBurnout);
    }

    private void OnDisconnected()
    {
        if (RaceIsFinished) return; // the server disconnects when all cars have finished
        Log.Warning("Online race is disconnected!");
        GiveUp();
    }

    /// <summary>Returns once to the screen where the race was chosen. A race that was started directly in its scene stays there.</summary>
    /// <param name="isCalledOff">Whether the race was cancelled without a winner; otherwise it may have been decided without the player.</param>
    public void GiveUp(bool isCalledOff = false)
    {
        if (_isOver) return;
        _isOver = true;
        if (DragRace.Current?.RaceSettings?.RaceBalance is not null) Return(isCalledOff).Forget();
    }

    private static async Task Return(bool isCalledOff)
    {
        await Services.Navigator.ReturnFromRace(wrongConnection: !isCalledOff);
        if (isCalledOff) await MsgPopup.Open("lbl_result_draw_title", "lbl_result_draw");
    }

    /// <summary>Polls the server once a frame, even while the scene is still loading.</summary>
    private sealed class ClientPoll : Component
    {
        public required OnlineDragRaceProvider Race { get; init; }

        protected override void Update()
        {
            try
            {
                Race.Client.Poll();
                Race.ApplyWaitingControl();
                if (Race.Client.IsCalledOff) Race.GiveUp(isCalledOff: true);
                else if (Race._onStart is not null && Race.Client.Client.Clock.GetElapsedTime(Race._startedAt) > StartTimeout) Race.GiveUp();
            }
            catch (Exception e)
            {
                Log.Error(e, this);
                Race.GiveUp();
            }
        }
    }
}
