using LiteNetLib;
using QVX.Net.Packets;

namespace QVX.Net;

/// <summary>A player's connection to one race server. Its owner polls it once a frame.</summary>
public sealed class NetClient : NetCommon
{
    private LatencyRelay.Conditions? _conditions;
    private LatencyRelay? _relay;

    public NetClient(NetEnvironment? environment = null) : base(environment)
    {
        OnDisconnected += (peer, reason, error) =>
        {
            Log.Debug($"Client was disconnected, code: {error}, reason: {reason}, time last packet: {peer.MillisecondsSinceLastPacket}!");
            // The race loop ends with its transport, and the library would otherwise keep running.
            Stop();
        };
    }

    /// <summary>The server; null before <see cref="Connect"/> and after the end.</summary>
    public IRacePeer? Peer => Host.Peers.FirstOrDefault();

    /// <summary>
    /// Simulates latency and packet loss on the way to the server, to test a race on
    /// one machine. Takes effect at the next <see cref="Connect"/>.
    /// </summary>
    /// <param name="minLatency">Milliseconds.</param>
    /// <param name="maxLatency">Milliseconds.</param>
    /// <param name="lostChance">Percent.</param>
    public void SimulateLatency(int minLatency, int maxLatency, int lostChance, int seed = 0) =>
        _conditions = new LatencyRelay.Conditions(minLatency, maxLatency, lostChance, seed);

    /// <summary>Does nothing if the client is already running.</summary>
    public void Connect(string ip, string key, int port)
    {
        if (IsRunning) return;
        (Ip, NetKey, Port) = (ip, key, port);
        if (_conditions is not null)
        {
            _relay = new LatencyRelay(ip, port, _conditions);
            (ip, port) = ("127.0.0.1", _relay.Port);
        }
        Host.Connect(this, ip, port, key);
    }

    public void SendPacket<T>(T packet, DeliveryMethod delivery) where T : IPacket<T>, new()
    {
        if (Peer is { } server) SendPacket(server, packet, delivery);
        else Log.Error($"Error on sending packet: {typeof(T).Name}, client peer is null!");
    }

    public override void Stop()
    {
        base.Stop();
        _relay?.Dispose();
        _relay = null;
    }
}
