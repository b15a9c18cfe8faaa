using System.Collections.Concurrent;
using FixMath;
using LiteNetLib;
using Plugins.Vyro.Common.Models;
using QVX.Net;
using QVX.Net.Packets;
using QVX.Race;

namespace QVX;

/// <summary>
/// Simulates the race on a client, slightly ahead of the server: it predicts both cars and corrects them with the
/// server's states. Only the race loop may use it; other threads queue their work with <see cref="Post"/>.
/// </summary>
public sealed class RaceClientUpdater : IUpdateMainLoop
{
    private readonly ConcurrentQueue<Action> _posted = new();
    private readonly RaceControlCars _carControls = new(isServer: false);
    private readonly StartRpmSynchronizer _startRpmSynchronizer = new(RaceTiming.StartTicks);
    private readonly CarServerState?[] _lastServerStates = new CarServerState?[CarServerState.MaxCars];
    private readonly long[] _lastServerTickReceived = [-1, -1];

    public DragRaceLogic DragRace { get; } = new();

    public int OwnCarIndex { get; private set; }

    /// <summary>Null before the cars exist.</summary>
    public CommonCar? PlayerCar => DragRace.GetCar(OwnCarIndex);

    public long LastFixedTick { get; private set; }

    private CommonCar? OpponentCar => DragRace.GetCar(OwnCarIndex == 0 ? 1 : 0);

    /// <summary>Queues work for the start of the next tick, where it runs in the order of the calls. Thread-safe.</summary>
    public void Post(Action work) => _posted.Enqueue(work);

    /// <param name="cars">In the order of the packet.</param>
    public void SetRaceParameters(RaceParametersPacket packet, IReadOnlyList<CommonCar> cars)
    {
        DragRace.SetupRace(packet.Distance, packet.IsWetAsphalt, packet.IsBurnout);
        OwnCarIndex = packet.OwnCarIndex;
        // The bots' inputs come from the server, as the players' do.
        foreach (var (car, built) in packet.Cars.Zip(cars)) DragRace.AddCar(car.Name ?? "", built, carId: null, enableAI: false, upgradesRandState: 0);
    }

    public void Update(float deltaTime, long elapsedMilliseconds) => DragRace.Update(deltaTime, elapsedMilliseconds);

    public void FixedUpdate(long tick)
    {
        while (_posted.TryDequeue(out var work)) work();

        if (DragRace.HasBurnout && DragRace.IsPrepared(tick) && !DragRace.IsBurnouted(tick)) FollowOpponent(stats => stats.Burnout);
        DragRace.FixedUpdate(tick);
        _carControls.Process(DragRace, tick);
        if (DragRace.IsSyncRmpStarted(tick)) SampleStart(tick);
        LastFixedTick = tick;
        DragRace.CollectCarStates(tick);
        for (int i = 0; i < _lastServerStates.Length; i++) Reconcile(i, tick);
    }

    /// <summary>Schedules a control of the player for the same tick here and on the server.</summary>
    public void AddCarControl(NetClient client, CarControl control, long tick)
    {
        var packet = new CarControlPacket(tick + RaceTiming.ProcessInputDelayTicks, OwnCarIndex, control);
        _carControls.Add(packet);
        Log.Debug($"<color=green>Send car control, ping: {client.Peer?.Ping}. tick: {packet.Tick} (+{RaceTiming.ProcessInputDelayTicks}), "
            + $"control: {control}, gear:</color> {PlayerCar?.PhysCar.gear}.");
        client.SendPacket(packet, DeliveryMethod.ReliableOrdered);
    }

    /// <summary>Sends the samples that the server has not acknowledged yet.</summary>
    public void SendStartRpm(NetClient client, bool reliable)
    {
        if (reliable)
            Log.Debug($"Apply start accel rpm status, car: {OwnCarIndex}, active: {_startRpmSynchronizer.CountActive}, from: {DragRace.MoveToStartTick} to tick: {DragRace.StartTick}");
        client.SendPacket(_startRpmSynchronizer, reliable ? DeliveryMethod.ReliableSequenced : DeliveryMethod.Unreliable);
    }

    public void ReceivedRpmSync(StartRpmReceived packet) => _startRpmSynchronizer.ReceivedIndex(packet.ReceivedIndex);

    /// <summary>Keeps the client's lead over the server constant by running faster or slower.</summary>
    public void ServerTick(long tick)
    {
        if (tick != 0) DragRace.TimeScale = DragRace.IsRaceEnded ? 1 : CalculateTimeScale(LastFixedTick - tick);
    }

    /// <param name="lead">Ticks that the client is ahead.</param>
    public static float CalculateTimeScale(long lead)
    {
        float surplus = (lead - RaceTiming.ClientOffsetTicks) / (float)RaceTiming.ClientOffsetTicks;
        return surplus >= 0 ? 1 - 0.5f * Math.Min(surplus, 1) : 1 + Math.Min(-surplus, 1);
    }

    public void SetLastServerState(CarServerState serverState, int carIndex)
    {
        if (serverState.FixedTick <= _lastServerTickReceived[carIndex]) return;
        _lastServerTickReceived[carIndex] = serverState.FixedTick;
        _lastServerStates[carIndex] = serverState;
        _carControls.SetCarTickProcessed(carIndex, serverState.FixedTick);
        Log.Debug($"Received server car state {carIndex}, tick: {serverState.FixedTick}, client tick: {LastFixedTick}");
    }

    public void ReceivedCarControl(CarControlPacket packet)
    {
        int carIndex = packet.CarIndex;
        if (carIndex is < 0 or >= CarServerState.MaxCars) return;
        bool isNewer = packet.Tick > _lastServerTickReceived[carIndex];
        Log.Debug($"{(isNewer ? "Add" : "Skip")} opponent car {carIndex} control, tick: {packet.Tick} = {packet.Control}, " +
            $"current {(isNewer ? "tick" : "server state")}: {_lastServerTickReceived[carIndex]}/{LastFixedTick}");
        if (isNewer) _carControls.Add(packet);
    }

    public void ReceivedCarBurnout(CarBurnoutPacket packet)
    {
        Log.Debug($"Add opponent car {packet.CarIndex} burnout, value: {(float)packet.Value}, current tick: {LastFixedTick}");
        DragRace.ApplyBurnout(DragRace.GetCar(packet.CarIndex), packet.Value);
    }

    /// <summary>Stores another player's pedal: during the burnout in place of the grip that it earns, on the start line as the pedal.</summary>
    public void ReceivedCarAccel(CarAccelPacket packet)
    {
        var car = DragRace.GetCar(packet.CarIndex);
        if (DragRace.HasBurnout && !DragRace.IsBurnouted(LastFixedTick)) DragRace.ApplyBurnout(car, packet.Value);
        else if (DragRace.IsSyncRmpStarted(LastFixedTick)) DragRace.ApplyStartAccel(car, packet.Value);
    }

    private void SampleStart(long tick)
    {
        if (PlayerCar is null) return;
        _startRpmSynchronizer.Tick = tick;
        _startRpmSynchronizer.SetAccel(tick - DragRace.SyncStartRpmTick, PlayerCar.PhysCar.Engine.Accelerator.RawPedalInput);
        FollowOpponent(stats => stats.StartAccel);
    }

    private void FollowOpponent(Func<CarRaceStats, Fix64> pedal)
    {
        if (OpponentCar is { } car) car.PhysCar.Engine.Accelerator.InputRawValue(pedal(DragRace.GetRaceStats(car)).RawValue);
    }

    /// <summary>Compares the server's state for a past tick with the prediction, and corrects the car if they differ.</summary>
    private void Reconcile(int carIndex, long tick)
    {
        if (_lastServerStates[carIndex] is not { } server) return;
        var own = DragRace.GetCarState(server.FixedTick, carIndex);
        bool isFinished = DragRace.CarIsFinished(carIndex);
        // If the client has not reached the server's tick yet, the state is kept for later.
        if (own is null && !isFinished) return;

        _lastServerStates[carIndex] = null;
        // A control of the player that is still on its way would be undone. The server sends another state when it has arrived.
        if (carIndex == OwnCarIndex && DragRace.HasControls(carIndex, server.ClientTickReceived + 1, server.FixedTick)) return;
        if (!isFinished && !server.CarState.Equals(own!.Value)) Correct(carIndex, server, own.Value, tick);
    }

    private void Correct(int carIndex, CarServerState server, CarState own, long tick)
    {
        string differences = server.CarState.Diff(own);
        if (server.FixedTick == 0)
        {
            Log.Error($"Compare initial car state {carIndex}, diffs: {differences}");
            return;
        }
        string color = carIndex == OwnCarIndex ? "red" : "magenta";
        Log.Debug($"<color={color}>Car state {carIndex} has diffs on tick (server-client):</color>{server.FixedTick}\n{differences}");
        DragRace.ResimulationState(carIndex, server.CarState, server.FixedTick, tick, CarControl.Unknown);
    }
}
