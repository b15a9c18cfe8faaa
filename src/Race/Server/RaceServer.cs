using LiteNetLib;
using QVX.GameServer.Services;
using QVX.Net;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// Runs one race for two players. Its result is authoritative. Everything happens on the race
/// loop, which receives messages, simulates the race and sends its state.
/// </summary>
public sealed partial class RaceServer : RaceUpdater<RaceServerUpdater>
{
    private readonly int _port;
    private readonly bool _loopbackOnly;
    private readonly NetServer _server;
    private readonly IServerInitializer? _initializer;
    private readonly long[] _sentTicks = new long[CarServerState.MaxCars];
    private Task? _initialization;
    private bool _raceIsStarted;

    /// <param name="clientKey">The key that clients have to present; see also <see cref="NetServer.BindKey"/>.</param>
    /// <param name="initializer">Adds the cars. Without an initializer, they must be added before the first player connects.</param>
    /// <param name="loopbackOnly">For a server inside the game: only this machine can connect.</param>
    public RaceServer(int port, string clientKey, IServerInitializer? initializer = null, bool loopbackOnly = false, NetEnvironment? environment = null)
        : base(new TaskMainLoop(environment?.Clock))
    {
        _port = port;
        _loopbackOnly = loopbackOnly;
        _initializer = initializer;
        _server = new NetServer(clientKey, environment);

        _server.OnConnected += PlayerConnected;
        _server.OnDisconnected += (peer, reason, _) =>
        {
            Log.Debug($"Player disconnected, peer: {peer.Id}, reason: {reason}");
            Updater.Seats.RemovePeer(peer);
        };
        SubscribeToPlayers();

        Updater.OnUpdate += _server.PollEvents;
        Updater.OnFixedUpdate += AfterTick;
        Updater.DragRace.SetActionAI(ScheduleBotControl);
        Updater.DragRace.OnCarFinished += (tick, carIndex, time) =>
        {
            Log.Debug($"Car finished, tick: {tick}, index: {carIndex}, time: {time}");
            _server.SendPacketAll(new FinishPacket(carIndex, tick, time), DeliveryMethod.ReliableOrdered);
        };
        Updater.DragRace.OnRaceEnd += _ => RaceFinished();
    }

    /// <summary>Whether the first player has connected.</summary>
    public bool IsStarted => _initialization is not null;

    public override NetCommon Net => _server;

    public NetServer Server => _server;

    /// <summary>Listens and starts ticking. Does nothing if the server is already running.</summary>
    public void Run(IMainLoop? loop = null)
    {
        if (_server.IsRunning) return;
        _server.StartServer(_port, _loopbackOnly);
        RunLoop(loop);
    }

    /// <summary>Tells all clients that the race is over. The server calls this itself when the last car has finished.</summary>
    public void RaceFinished() => _server.SendPacketAll(new RaceFinishedPacket(), DeliveryMethod.ReliableSequenced);

    public override async Task Stop()
    {
        await _server.FinishSending();
        await base.Stop();
    }

    private void PlayerConnected(IRacePeer peer)
    {
        Log.Debug($"Player connected, peer: {peer.Id}");
        if (Updater.DragRace.IsRaceEnded)
        {
            _server.SendPacket(peer, new RaceFinishedPacket(), DeliveryMethod.ReliableSequenced);
            return;
        }
        _initialization ??= _initializer is null ? Task.CompletedTask : Task.Run(() => _initializer.InitializeRace(Updater));
        if (!_raceIsStarted) return;
        Log.Debug($"Player connected, peer: {peer.Id}, server is ready: {_raceIsStarted}.");
        _server.SendPacket(peer, new ServerReadyPacket(), DeliveryMethod.ReliableSequenced);
    }

    private void AfterTick(long tick)
    {
        if (!_raceIsStarted)
        {
            if (_initialization is { IsCompleted: true }) StartRace();
            else if (_initialization is null && tick >= RaceTiming.WaitForFirstPlayerTicks) Updater.DragRace.ForceFinished();
            return;
        }

        if (Updater.StartingCarsWereSync) SendStates(tick);
        else SendBotPedals(tick);
        if (!Updater.RaceIsLaunched) Launch();
    }

    private void StartRace()
    {
        _raceIsStarted = true;
        if (_initialization!.Exception is { } error)
        {
            Log.Error(error.InnerException!);
            Updater.DragRace.ForceFinished();
            return;
        }
        Log.Debug($"Start race time: {_server.CurrentTime:O}");
        _server.SendPacketAll(new ServerReadyPacket(), DeliveryMethod.ReliableSequenced);
        Updater.InitAutoLaunchRace();
    }

    private void Launch()
    {
        if (Updater.TryLaunch() is not { } launch) return;
        if (Updater.Seats.CountReady == 0)
        {
            // Clients interpret an end without a launch as a cancelled race.
            Log.Debug("Finished the race due to the reason: no player joined!");
            Updater.DragRace.ForceFinished();
            return;
        }
        _server.SendPacketAll(launch, DeliveryMethod.ReliableSequenced);
        Log.Debug($"Send all launch race, ticks: {launch}");
    }

    /// <summary>Sends the current tick, and the cars' states if a control has taken effect since the last call.</summary>
    private void SendStates(long tick)
    {
        _server.SendPacketAll(new ServerTick(tick), DeliveryMethod.Sequenced);

        bool isChanged = false;
        for (int i = 0; i < _sentTicks.Length; i++)
        {
            // Sent again in the tick after the control: only then does a state contain the pedal, which is lifted during a shift.
            long processed = Math.Min(Updater.Controls.GetCarTickProcessed(i), tick - 1);
            isChanged |= processed != _sentTicks[i];
            _sentTicks[i] = processed;
        }
        if (isChanged) SendCarStates();
    }

    private void SendCarStates()
    {
        if (StateOf(0) is { } first) _server.SendPacketAll(new ServerStateForFirstCar(first), DeliveryMethod.ReliableSequenced);
        if (StateOf(1) is { } second) _server.SendPacketAll(new ServerStateForSecondCar(second), DeliveryMethod.ReliableSequenced);
    }

    private CarServerState? StateOf(int carIndex) => Updater.DragRace.CarIsFinished(carIndex)
        ? null
        : Updater.DragRace.GetLastCarServerState(carIndex) is { } state
            ? state with { ClientTickReceived = Updater.Controls.GetCarTickProcessed(carIndex) }
            : null;
}
