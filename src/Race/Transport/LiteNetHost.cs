using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using QVX.Net.Packets;

namespace QVX.Net;

/// <summary>
/// Connections over UDP. A client uses the library's threads, so that it stays connected while it is not
/// polled, for example while a scene loads. A server is polled continuously and has no threads: a process
/// runs many servers, and their threads would cost more than the races.
/// </summary>
public sealed class LiteNetHost : IPeerHost, INetEventListener
{
    /// <summary>The size of a datagram. The default of 1024 has no room for a full set of start samples.</summary>
    private const int DatagramSize = 1232;

    private readonly NetManager _manager;
    private readonly bool _isClientPolled;

    // Replaced as a whole: a client's race loop sends while another thread polls.
    private volatile IRacePeer[] _peers = [];
    private IPeerEvents _events = null!;
    private Predicate<string> _isKey = _ => false;
    private string _acceptedKey = "";

    /// <summary>When the library was last updated manually; null if its own threads update it.</summary>
    private long? _lastUpdate;

    /// <param name="isClientPolled">Whether a client works without threads as well. It must then be polled continuously.</param>
    public LiteNetHost(bool isClientPolled = false)
    {
        UnreadableDatagramCounter.Install();
        _isClientPolled = isClientPolled;
        _manager = new NetManager(this)
        {
            // Both ends must agree on these two; a server with fewer channels ignores the others in silence.
            ChannelsCount = PacketTypes.ChannelCount,
            MtuOverride = DatagramSize,
            // Every message fits into one datagram. Larger messages that are never completed could be used to exhaust the memory.
            MaxFragmentsCount = 1,
            UpdateTime = 1,
            AutoRecycle = true,
            EnableStatistics = true,
            DisconnectOnUnreachable = true,
            DisconnectTimeout = NetCommon.DisconnectTimeout,
            ReconnectDelay = NetCommon.ReconnectionDelay,
            MaxConnectAttempts = NetCommon.MaxConnectAttempts,
        };
    }

    public bool IsRunning => _manager.IsRunning;

    public int LocalPort => _manager.LocalPort;

    public IReadOnlyCollection<IRacePeer> Peers => _peers;

    public string Statistics => $"{_manager.Statistics}, unreadable: {UnreadableDatagramCounter.Count}";

    public void Listen(IPeerEvents events, int port, Predicate<string> isKey, bool loopbackOnly)
    {
        _events = events;
        _isKey = isKey;
        bool started = loopbackOnly
            ? _manager.StartInManualMode(IPAddress.Loopback, IPAddress.IPv6Loopback, port)
            : _manager.StartInManualMode(port);
        if (!started) throw new IOException($"The race server cannot listen on UDP port {port}: it is already in use");
        _lastUpdate = Stopwatch.GetTimestamp();
    }

    public void Connect(IPeerEvents events, string host, int port, string key)
    {
        _events = events;
        // First, since an unknown host fails here.
        var server = NetUtils.MakeEndPoint(host, port);
        bool started = _isClientPolled ? _manager.StartInManualMode(0) : _manager.Start();
        if (!started) throw new IOException("No free UDP port is left for the race");
        if (_isClientPolled) _lastUpdate = Stopwatch.GetTimestamp();
        _peers = [Wrap(_manager.Connect(server, key), key)];
    }

    public void Poll()
    {
        _manager.PollEvents();
        if (_lastUpdate is not { } last) return;
        _lastUpdate = Stopwatch.GetTimestamp();
        _manager.ManualUpdate((float)Stopwatch.GetElapsedTime(last, _lastUpdate.Value).TotalMilliseconds);
    }

    public void Stop()
    {
        _manager.Stop();
        _peers = [];
    }

    void INetEventListener.OnConnectionRequest(ConnectionRequest request)
    {
        if (!request.Data.TryGetString(out string key) || !_isKey(key))
        {
            request.Reject();
            return;
        }
        // The library may raise OnPeerConnected before this returns.
        _acceptedKey = key;
        Wrap(request.Accept(), key);
        _acceptedKey = "";
    }

    void INetEventListener.OnPeerConnected(NetPeer peer)
    {
        var connected = Wrap(peer, _acceptedKey);
        if (!_peers.Contains(connected)) _peers = [.. _peers, connected];
        _events.PeerConnected(connected);
    }

    void INetEventListener.OnPeerDisconnected(NetPeer netPeer, DisconnectInfo info)
    {
        var disconnected = Wrap(netPeer);
        _peers = [.. _peers.Where(peer => peer != disconnected)];
        _events.PeerDisconnected(disconnected, info.Reason, info.SocketErrorCode);
    }

    void INetEventListener.OnNetworkError(IPEndPoint endPoint, SocketError error) => _events.NetworkError(endPoint, error);

    void INetEventListener.OnNetworkReceive(NetPeer peer, NetPacketReader reader, byte channel, DeliveryMethod delivery) =>
        _events.Received(Wrap(peer), reader.GetRemainingBytesSpan());

    void INetEventListener.OnNetworkReceiveUnconnected(IPEndPoint endPoint, NetPacketReader reader, UnconnectedMessageType type) { }

    void INetEventListener.OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    private static IRacePeer Wrap(NetPeer peer, string key = "") => (IRacePeer)(peer.Tag ??= new Peer(peer, key));

    private sealed class Peer(NetPeer peer, string key) : IRacePeer
    {
        public string Key { get; } = key;

        public int Id => peer.Id;

        public bool IsConnected => peer.ConnectionState == ConnectionState.Connected;

        public int Ping => peer.Ping;

        public float MillisecondsSinceLastPacket => peer.TimeSinceLastPacket;

        public void Send(ReadOnlySpan<byte> data, byte channel, DeliveryMethod delivery) => peer.Send(data, channel, delivery);

        public void Disconnect() => peer.Disconnect();
    }
}
