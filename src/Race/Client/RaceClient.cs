using FixMath;
using LiteNetLib;
using Plugins.Vyro.Common.Models;
using QVX.Net;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// The client of a networked race. Its owner polls it once per frame, and that call handles messages,
/// builds cars and raises events. The race itself is simulated on the race loop.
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

    /// <summary>Raised when the cars are built. Arguments: distance in metres, whether the asphalt is wet, whether there is a burnout.</summary>
    public event Action<float, bool, bool>? OnRaceInited;

    /// <summary>Raised with the server's answer: whether the player may join.</summary>
    public event Action<bool>? OnAuthConnected;

    /// <summary>Raised when the connection has ended, on whichever side.</summary>
    public event Action? OnConnectionLost;

    public NetClient Client { get; }

    public override NetCommon Net => Client;

    public bool IsConnected => Client.Peer is { IsConnected: true };

    /// <summary>
    /// Whether the finish times of all cars have arrived, or the race was cancelled.
    /// The server may end the race later, or just disconnect.
    /// </summary>
    public bool RaceIsFinished =>
        IsCalledOff || _parameters.Cars is { Length: > 0 } cars && _finishedTimes.Take(cars.Length).All(time => time > 0);

    /// <summary>Whether the server has ended the race before its launch, because no player was ready in time or there are no cars.</summary>
    public bool IsCalledOff => _receivedRaceFinished && _launch is null;

    /// <summary>Connects and starts ticking. Does nothing if the client is already running.</summary>
    public void Run(IRaceCarBuilder carBuilder, IMainLoop? loop = null)
    {
        if (Client.IsRunning) return;
        _carBuilder = carBuilder;
        Log.Debug($"Setup time: {Client.CurrentTime:O}, is connected: {IsConnected}");
        var (ip, port, key) = _provider.GetServerAddress();
        Client.Connect(ip, key, port);
        RunLoop(loop);
    }

    /// <summary>Handles the server's messages. Must be called once per frame.</summary>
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

    /// <summary>Reports that the player is ready to race. The message is sent as soon as the cars exist.</summary>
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

    /// <summary>
    /// Sends the player's pedal during the burnout to the others. The instruments that
    /// call this exist a little longer than the connection.
    /// </summary>
    public void ApplyBurnoutAccel(Fix64 value)
    {
        if (IsConnected) Client.SendPacket(new CarAccelPacket(0, value), DeliveryMethod.Unreliable);
    }

    public void ApplyBurnout(Fix64 value)
    {
        Updater.Post(() => Updater.DragRace.ApplyBurnout(Updater.PlayerCar, value));
        Client.SendPacket(new CarBurnoutPacket(0, value), DeliveryMethod.ReliableSequenced);
    }

    /// <summary>Returns the finish time in seconds as measured by the server; 0 until it has arrived.</summary>
    public float GetFinishedTimeByServer(CommonCar? car)
    {
        int carIndex = Updater.DragRace.GetCarIndex(car);
        return carIndex < 0 ? 0 : _finishedTimes[carIndex];
    }

    /// <summary>Sets the control for the next tick, which uses only the latest one.</summary>
    private void ApplyControl(CarControl control) => Interlocked.Exchange(ref _applyCarControl, (int)control);

    /// <summary>These handlers run on the race loop.</summary>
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
        // The launch message may have arrived before the parameters, or before the cars were built.
        if (_launch is not null) Launch();
        if (_shouldSendReady) SendReady();
        OnRaceInited?.Invoke(_parameters.Distance, _parameters.IsWetAsphalt, _parameters.IsBurnout);
    }

    private void Launch()
    {
        var launch = _launch!.Value;
        Log.Debug($"Launch race client: {Loop.FixedTick}, ticks: {launch}");
        Updater.Post(() =>
        {
            Updater.DragRace.StartRace(launch.LaunchTick, launch.StartTick, launch.BurnoutTick, launch.MoveToStartTick, launch.AutoStartTick);
            Updater.DragRace.CatchUp(Updater.LastFixedTick); // the cars may have been built after the launch
        });
    }
}
