using LiteNetLib;
using QVX.Net;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// Handles the players' messages. Those of peers that were not admitted to a car
/// are ignored, and players can control only their own car.
/// </summary>
public sealed partial class RaceServer
{
    /// <summary>How many ticks ahead of the clock a control may be. A client's lead is much shorter.</summary>
    private const int MaxTicksAhead = 100;

    private const int MaxQueuedControls = 100;

    private readonly BurnoutValidator[] _burnouts = [new(), new()];

    private void SubscribeToPlayers()
    {
        _server.Subscribe<SyncTimePacket>((packet, peer) =>
        {
            var now = _server.CurrentTime;
            // Not the loop's own start time, because the machine's clock may have been set since then.
            var startTime = now - TimeSpan.FromSeconds(Loop.TimeSinceStartSec);
            _server.SendPacket(peer, packet with { ServerTime = now, ServerStartTime = startTime }, DeliveryMethod.ReliableSequenced);
        });
        _server.Subscribe<AuthPacket>(Authenticate);
        _server.Subscribe<ReadyPacket>((_, peer) =>
        {
            Log.Debug($"Client ready, peer: {peer.Id}");
            Updater.Seats.SetReady(peer);
        });
        SubscribeToDriver<StartRpmSynchronizer>(MergeStartSamples);
        SubscribeToDriver<CarControlPacket>(AddControl);
        SubscribeToDriver<CarBurnoutPacket>(ApplyBurnout);
        SubscribeToDriver<CarAccelPacket>((packet, carIndex, peer) =>
        {
            packet = LimitPedal(packet, carIndex);
            // Clients are ahead of the server, so their burnout starts earlier.
            if (Updater is { RaceIsLaunched: true, DragRace: { HasBurnout: true } race })
                _burnouts[carIndex].RecordThrottle(packet.Value, Updater.LastFixedTick - race.PrepareTick + RaceTiming.ClientOffsetTicks);
            SendToOthers(peer, packet, DeliveryMethod.Unreliable);
        });
    }

    private void SubscribeToDriver<T>(Action<T, int, IRacePeer> handler) where T : IPacket<T>, new() =>
        _server.Subscribe<T>((packet, peer) =>
        {
            if (Updater.Seats.FindCarIndex(peer) is { } carIndex) handler(packet, carIndex, peer);
        });

    private void Authenticate(AuthPacket packet, IRacePeer peer)
    {
        Log.Debug($"Client request authentication '{packet.Id}', peer: {peer.Id}");
        bool isAdmitted = Admit(packet.Id ?? "", peer);
        _server.SendPacket(peer, packet with { Result = isAdmitted }, DeliveryMethod.ReliableOrdered);
        if (!isAdmitted) _server.DisconnectAfterDelivery(peer);
    }

    private bool Admit(string id, IRacePeer peer)
    {
        var seats = Updater.Seats;
        int carIndex = _raceIsStarted && _server.IsKeyValidFor(peer, id) ? seats.GetCarIndex(id) : -1;
        // Bots have ids as well, but no client may drive their cars.
        if (carIndex < 0 || Updater.DragRace.CarsAI.Contains(Updater.DragRace.Cars[carIndex]))
        {
            Log.Debug($"Can't find player id: {id} for peer: {peer.Id}");
            return false;
        }
        if (seats.FindCarIndex(peer) is not null || seats.IsTaken(carIndex))
        {
            Log.Debug($"Player id: {id}, peer: {peer.Id} already added!");
            return false;
        }
        if (Updater.RaceIsLaunched)
        {
            Log.Debug($"Race is launched, player id: {id}, peer: {peer.Id} denied!");
            return false;
        }

        Log.Debug($"Add player id: {id}, peer: {peer.Id} for car index: {carIndex}!");
        seats.Assign(peer, carIndex);
        var race = DescribeRace(carIndex);
        Log.Debug($"Send race distance: {race.Distance} and cars count: {race.Cars.Length}");
        _server.SendPacket(peer, race, DeliveryMethod.ReliableOrdered);
        _server.SendPacketAll(new ServerTick(0), DeliveryMethod.Sequenced);
        SendCarStates();
        return true;
    }

    private RaceParametersPacket DescribeRace(int ownCarIndex)
    {
        var race = Updater.DragRace;
        var cars = race.Cars.Zip(race.CarParams, (car, parameters) => new RaceParametersPacket.RaceCar(
            parameters.Name, parameters.Id, car.PhysCar.Engine.Nitro.Exists, race.CarsAI.Contains(car), parameters.UpgradesRandState));
        return new RaceParametersPacket(race.Distance, race.IsWetAsphalt, race.HasBurnout, [.. cars], ownCarIndex);
    }

    private void MergeStartSamples(StartRpmSynchronizer part, int carIndex, IRacePeer peer)
    {
        if (!Updater.Start.IsPlausible(part)) return;
        var pedal = Updater.Start.Pedals[carIndex];
        pedal.Merge(part);
        _server.SendPacket(peer, new StartRpmReceived(part.EndIndex), DeliveryMethod.ReliableSequenced);
        var newest = new CarAccelPacket(carIndex, FixMath.Fix64.FromRaw(pedal.GetAccel(pedal.EndIndex - 1) ?? 0));
        SendToOthers(peer, LimitPedal(newest, carIndex), DeliveryMethod.Unreliable);
    }

    private void AddControl(CarControlPacket packet, int carIndex, IRacePeer peer)
    {
        Log.Debug($"Add car control index: {carIndex}, tick: {packet.Tick} = {packet.Control}, server tick: {Updater.LastFixedTick}");
        bool isKnown = packet.Control is CarControl.GearUp or CarControl.Nitro or CarControl.Start;
        // After a stall, the server receives controls before it has caught up with their ticks.
        long dueTick = (long)(Loop.TimeSinceStartSec * TaskMainLoop.SecondsToMilliseconds) / TaskMainLoop.FixedDeltaTimeMs;
        bool isInTime = Updater.DragRace.IsStarted(packet.Tick) && packet.Tick <= dueTick + MaxTicksAhead;
        if (!isKnown || !isInTime || Updater.Controls.CountControls(carIndex) >= MaxQueuedControls) return;

        packet.CarIndex = carIndex;
        Updater.Controls.Add(packet);
        SendToOthers(peer, packet, DeliveryMethod.ReliableOrdered);
    }

    private void ApplyBurnout(CarBurnoutPacket packet, int carIndex, IRacePeer peer)
    {
        Log.Debug($"Add car burnout index: {carIndex}, value: {packet.Value} server tick: {Updater.LastFixedTick}");
        var (race, car) = (Updater.DragRace, Updater.DragRace.GetCar(carIndex)!);
        var isInTime = race.HasBurnout && Updater.RaceIsLaunched && !race.IsMovedToStart(Updater.LastFixedTick);
        if (isInTime && _burnouts[carIndex].ValidateGrip(car, packet.Value) is { } judged) race.ApplyBurnout(car, judged);

        var grip = race.GetRaceStats(car).Burnout;
        // Not sequenced, because then only the latest packet is guaranteed to arrive, and the grip of both cars is sent at the same time.
        SendToOthers(peer, new CarBurnoutPacket(carIndex, grip), DeliveryMethod.ReliableOrdered);
        // The player's own client must simulate the same grip.
        if (grip != packet.Value) _server.SendPacket(peer, new CarBurnoutPacket(carIndex, grip), DeliveryMethod.ReliableOrdered);
    }

    private void SendToOthers<T>(IRacePeer sender, T packet, DeliveryMethod delivery) where T : IPacket<T>, new()
    {
        foreach (var other in Updater.Seats.PeersExcept(sender)) _server.SendPacket(other, packet, delivery);
    }

    private static CarAccelPacket LimitPedal(CarAccelPacket packet, int carIndex) =>
        new(carIndex, FixMath.Fix64.FromRaw(InputLimits.Pedal(packet.Value.RawValue)));
}
