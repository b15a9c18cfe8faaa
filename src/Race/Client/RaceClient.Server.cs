/*
 * Connects the server's messages to the race client and performs the opening handshake.
 * ServerReadyPacket triggers a time request, its answer sets the start time of the loop and sends
 * the authentication, and the result of that goes to OnAuthConnected. Race parameters, launch and
 * finish messages are handled directly in the subscription callback, while ticks, car states and
 * controls are passed on through Updater.Post.
 */
using LiteNetLib;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>Handles the server's messages.</summary>
public sealed partial class RaceClient
{
    private static readonly TimeSpan ClientOffset = TimeSpan.FromMilliseconds(RaceTiming.ClientOffsetTicks * TaskMainLoop.FixedDeltaTimeMs);

    private bool _syncTimeInProgress;
    private bool _timeWasSync;

    private void SubscribeToServer()
    {
        Client.Subscribe<ServerReadyPacket>((_, _) => SetupTime());
        Client.Subscribe<SyncTimePacket>((packet, _) => SyncTime(packet));
        Client.Subscribe<AuthPacket>((packet, _) =>
        {
            Log.Debug($"Authentication result: {packet.Result}!");
            OnAuthConnected?.Invoke(packet.Result);
        });
        Client.Subscribe<RaceParametersPacket>((packet, _) =>
        {
            Log.Debug($"Set race parameters, distance: {packet.Distance}, is wet: {packet.IsWetAsphalt}, isBurnout: {packet.IsBurnout} cars count: {packet.Cars.Length}");
            _parameters = packet;
            _cars = BuildCars(packet);
        });
        Client.Subscribe<LaunchPacket>((packet, _) =>
        {
            _launch = packet;
            // Before initialisation is complete, the packet is only stored in _launch.
            if (_isInited) Launch();
        });
        Client.Subscribe<FinishPacket>((packet, _) => CarFinished(packet));
        Client.Subscribe<RaceFinishedPacket>((_, _) => _receivedRaceFinished = true);

        SubscribeForLoop<ServerTick>(packet => Updater.ServerTick(packet.Tick));
        SubscribeForLoop<ServerStateForFirstCar>(packet => Updater.SetLastServerState(packet.Car, ServerStateForFirstCar.CarIndex));
        SubscribeForLoop<ServerStateForSecondCar>(packet => Updater.SetLastServerState(packet.Car, ServerStateForSecondCar.CarIndex));
        SubscribeForLoop<CarControlPacket>(Updater.ReceivedCarControl);
        SubscribeForLoop<CarBurnoutPacket>(Updater.ReceivedCarBurnout);
        SubscribeForLoop<CarAccelPacket>(Updater.ReceivedCarAccel);
        SubscribeForLoop<StartRpmReceived>(Updater.ReceivedRpmSync);
    }

    /// <summary>
    /// Defers the handler through Updater.Post instead of running it inside the network callback,
    /// so handlers registered this way do not touch the updater's state from there.
    /// </summary>
    private void SubscribeForLoop<T>(Action<T> handler) where T : IPacket<T>, new() =>
        Client.Subscribe<T>((packet, _) => Updater.Post(() => handler(packet)));

    private void CarFinished(FinishPacket packet)
    {
        Log.Debug($"Finish car {packet.CarIndex}, tick: {packet.Tick}, time: {packet.Time}");
        // A stored 0 means that the car has no time yet, so the first time counts and repeated
        // packets change nothing. Indices outside the array are ignored.
        if (packet.CarIndex is >= 0 and < CarServerState.MaxCars && _finishedTimes[packet.CarIndex] == 0) _finishedTimes[packet.CarIndex] = packet.Time;
    }

    private void SetupTime()
    {
        // One request is enough: a repeated ready message is ignored while an answer is pending
        // and after the clock is set.
        if (_syncTimeInProgress || _timeWasSync) return;
        _syncTimeInProgress = true;
        Client.SendPacket(new SyncTimePacket { ClientTime = Client.CurrentTime }, DeliveryMethod.ReliableSequenced);
    }

    /// <summary>Sets the race clock half a second ahead of the server's, and authenticates the player.</summary>
    private void SyncTime(SyncTimePacket packet)
    {
        if (_timeWasSync) return;
        _syncTimeInProgress = false;
        _timeWasSync = true;

        var toServer = packet.ServerTime - packet.ClientTime;
        var toClient = Client.CurrentTime - packet.ServerTime;
        // Assumes equal latency both ways, which then cancels out. With 50 ms each way and a
        // server clock 200 ms ahead, the differences are 250 and -150 ms, and half of 400 gives
        // 200 ms.
        var clockError = (toServer - toClient) / 2;
        Log.Debug($"Sync time with server, time to server: {toServer.TotalMilliseconds}, time to client: {toClient.TotalMilliseconds}, " +
            $"total: {(toServer + toClient).TotalMilliseconds}, ping: {Client.Peer?.Ping}, offset: {clockError.TotalMilliseconds}");

        // An earlier start time puts this client's race clock ahead by ClientOffset. In the
        // example above, the negative -150 ms also shifts the start by 200 ms, from the server's
        // clock to the client's.
        var startTime = packet.ServerStartTime - ClientOffset;
        // Latency explains a small error. It cannot explain a message that arrives before it was sent.
        if (toServer < TimeSpan.Zero || toClient < TimeSpan.Zero) startTime -= clockError;
        // The loop gets its start time before the authentication goes out, so the clock is already
        // set when the server answers.
        Loop.SetStartTime(startTime);

        Log.Debug($"Send authentication: {_playerId}...");
        Client.SendPacket(new AuthPacket(_playerId, false), DeliveryMethod.ReliableSequenced);
    }
}
