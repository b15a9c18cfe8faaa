using FixMath;
using LiteNetLib;
using Plugins.Vyro.Common.Models;
using QVX.Net;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// The player's end of a networked race. Its owner polls it once a frame: messages are heard there, cars are built there and events
/// are raised there. The race itself ticks on the race loop.
/// </summary>
public sealed partial class RaceClient : RaceUpdater<RaceClientUpdater>
{
    private readonly IRaceServerProvider _provider;
    private readonly string _playerId;
    private readonly float[] _finishedTimes = new float[CarServerState.MaxCars];
    private IRaceCarBuilder _carBuilder = null!;
    private RaceParametersPacket _parameters;
    private Task<CommonCar[]>? _cars;
    private LaunchPacket? _launch;
    private int _applyCarControl;
    private volatile bool _carsAreInRace;
    private bool _isInited;
    private bool _shouldSendReady;
    private bool _receivedRaceFinished;

    public RaceClient(IRaceServerProvider provider, string playerId, NetEnvironment? environment = null)
        : base(new TaskMainLoop(environment?.Clock))
    {
        _provider = provider;
        _playerId = playerId;
        Client = new NetClient(environment);
        Client.OnConnected += _ => Log.Debug($"Connected, time is sync: {Client.TimeWasSync}, is connected: {IsConnected}");
        Client.OnDisconnected += (_, _, _) => OnConnectionLost?.Invoke();
        SubscribeToServer();
        SubscribeToRace();
    }

    /// <summary>The cars are built. Metres, wet asphalt, burnout.</summary>
    public event Action<float, bool, bool>? OnRaceInited;

    /// <summary>Whether the server has admitted the player.</summary>
    public event Action<bool>? OnAuthConnected;

    /// <summary>The connection has ended, whoever ended it.</summary>
    public event Action? OnConnectionLost;

    public NetClient Client { get; }

    public override NetCommon Net => Client;

    public bool IsConnected => Client.Peer is { IsConnected: true };

    /// <summary>The time of every car has arrived, or there is no race. A server may end it later, or just go.</summary>
    public bool RaceIsFinished =>
        IsCalledOff || _parameters.Cars is { Length: > 0 } cars && _finishedTimes.Take(cars.Length).All(time => time > 0);

    /// <summary>The server has ended the race before its launch: nobody was ready in time, or there are no cars.</summary>
    public bool IsCalledOff => _receivedRaceFinished && _launch is null;

    /// <summary>Connects and begins to tick. A running client ignores the call.</summary>
    public void Run(IRaceCarBuilder carBuilder, IMainLoop? loop = null)
    {
        if (Client.IsRunning) return;
        _carBuilder = carBuilder;
        Log.Debug($"Setup time: {Client.CurrentTime:O}, is connected: {IsConnected}");
        var (ip, port, key) = _provider.GetServerAddress();
        Client.Connect(ip, key, port);
        RunLoop(loop);
    }

    /// <summary>Hears the server. To be called once a frame.</summary>
    public void Poll()
    {
        Client.PollEvents();
        if (_cars is { IsCompleted: true } built)
        {
            _cars = null;
            var (parameters, cars) = (_parameters, built.GetAwaiter().GetResult());
            Updater.Post(() =>
            {
                Updater.SetRaceParameters(parameters, cars);
                _carsAreInRace = true;
            });
        }
        if (_carsAreInRace && !_isInited) InitRace();
    }

    /// <summary>The player is ready to race; the server learns it as soon as the cars exist.</summary>
    public void SendReady()
    {
        _shouldSendReady = true;
        if (!_isInited) return;
        Log.Debug("<color=green>Send ready status!</color>");
        Client.SendPacket(new ReadyPacket(), DeliveryMethod.ReliableSequenced);
    }

    public void ApplyGearUp() => ApplyControl(CarControl.GearUp);

    public void ApplyNitro() => ApplyControl(CarControl.Nitro);

    public void StartCar() => ApplyControl(CarControl.Start);

    /// <summary>Shows the others the player's pedal during the burnout. Its instruments go a little later than the connection.</summary>
    public void ApplyBurnoutAccel(Fix64 value)
    {
        if (IsConnected) Client.SendPacket(new CarAccelPacket(0, value), DeliveryMethod.Unreliable);
    }

    public void ApplyBurnout(Fix64 value)
    {
        Updater.Post(() => Updater.DragRace.ApplyBurnout(Updater.PlayerCar, value));
        Client.SendPacket(new CarBurnoutPacket(0, value), DeliveryMethod.ReliableSequenced);
    }

    /// <summary>Seconds as the server measured them; 0 until it has.</summary>
    public float GetFinishedTimeByServer(CommonCar? car)
    {
        int carIndex = Updater.DragRace.GetCarIndex(car);
        return carIndex < 0 ? 0 : _finishedTimes[carIndex];
    }

    /// <summary>The next tick takes the control; only the last one before it counts.</summary>
    private void ApplyControl(CarControl control) => Interlocked.Exchange(ref _applyCarControl, (int)control);

    /// <summary>On the race loop.</summary>
    private void SubscribeToRace()
    {
        var race = Updater.DragRace;
        race.OnStart += _ => Updater.SendStartRpm(Client, reliable: true);
        race.OnFixedUpdate += tick =>
        {
            if (race.IsSyncRmpStarted(tick)) Updater.SendStartRpm(Client, reliable: false);
            if (!race.IsStarted(tick)) return;
            var control = (CarControl)Interlocked.Exchange(ref _applyCarControl, (int)CarControl.Unknown);
            if (control != CarControl.Unknown) Updater.AddCarControl(Client, control, tick);
        };
        race.OnCarFinished += (tick, carIndex, time) => Log.Debug($"Finish car by client {carIndex}, tick: {tick}, time: {time}");
    }

    private async Task<CommonCar[]> BuildCars(RaceParametersPacket packet)
    {
        var cars = new CommonCar[packet.Cars.Length];
        for (int i = 0; i < cars.Length; i++) cars[i] = await _carBuilder.BuildCar(packet.Cars[i], packet.IsWetAsphalt);
        return cars;
    }

    private void InitRace()
    {
        _isInited = true;
        // The launch may have overtaken the parameters, or the cars took long.
        if (_launch is not null) Launch();
        if (_shouldSendReady) SendReady();
        OnRaceInited?.Invoke(_parameters.Distance, _parameters.IsWetAsphalt, _parameters.IsBurnout);
    }

    private void Launch()
    {
        var launch = _launch!.Value;
        Log.Debug($"Launch race client: {Loop.FixedTick}, ticks: {launch}");
        Updater.Post(() => Updater.DragRace.StartRace(
            launch.LaunchTick, launch.StartTick, launch.BurnoutTick, launch.MoveToStartTick, launch.AutoStartTick));
    }
}
