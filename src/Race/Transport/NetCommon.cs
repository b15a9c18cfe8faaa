using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using LiteNetLib;
using QVX.Net.Packets;

namespace QVX.Net;

/// <summary>
/// Exchanges race messages between a server and its clients. Handlers run during
/// <see cref="PollEvents"/>, on its caller's thread; messages can be sent from any thread.
/// </summary>
public abstract class NetCommon : IPeerEvents
{
    public const int DefaultPort = 5004;
    public const int DisconnectTimeout = 30000;
    public const int ReconnectionDelay = 500;
    public const int MaxConnectAttempts = 60;

    /// <summary>The number of invalid datagrams after which a peer is disconnected.</summary>
    private const int MaxFaults = 10;

    [ThreadStatic] private static PacketWriter? t_writer;

    private readonly PacketDispatcher _dispatcher = new();
    private readonly ConditionalWeakTable<IRacePeer, StrongBox<int>> _faults = [];
    private readonly Func<DateTime>? _getTime;
    private TimeSpan _offsetTime;

    protected NetCommon(NetEnvironment? environment)
    {
        environment ??= NetEnvironment.Default;
        Clock = environment.Clock;
        _getTime = environment.GetTime;
        Host = environment.CreateHost();
        LocalSyncTime();
    }

    public event Action<IRacePeer>? OnConnected;
    public event Action<IRacePeer, DisconnectReason, SocketError>? OnDisconnected;
    public event Action<IPEndPoint, SocketError>? OnError;

    /// <summary>
    /// The key for servers started by a developer, if both processes have the same <c>RACE_SERVER_KEY</c>. Otherwise
    /// it is random and fits only servers that this process has started.
    /// </summary>
    public static string DefaultKey { get; } = Environment.GetEnvironmentVariable("RACE_SERVER_KEY") is { Length: > 0 } key
        ? key
        : Convert.ToHexString(RandomNumberGenerator.GetBytes(16));

    /// <summary>The key that a peer needs to join the race. Must not be logged.</summary>
    public string NetKey { get; protected set; } = DefaultKey;

    public int Port { get; protected set; } = DefaultPort;

    public string Ip { get; protected set; } = "";

    public bool IsRunning => Host.IsRunning;

    public int CountConnections => Host.Peers.Count(peer => peer.IsConnected);

    public string Statistics => Host.Statistics;

    public bool TimeWasSync { get; private set; }

    /// <summary>The network clock.</summary>
    public DateTime CurrentTime => UtcNow + _offsetTime;

    public TimeProvider Clock { get; }

    protected IPeerHost Host { get; }

    private DateTime UtcNow => Clock.GetUtcNow().UtcDateTime;

    public void LocalSyncTime()
    {
        _offsetTime = _getTime is null ? TimeSpan.Zero : _getTime() - UtcNow;
        TimeWasSync = true;
    }

    /// <summary>Sets the handler of a message type and replaces any previous one.</summary>
    public void Subscribe<T>(Action<T, IRacePeer> handler) where T : IPacket<T>, new() => _dispatcher.Subscribe(handler);

    public void Unsubscribe<T>() where T : IPacket<T>, new() => _dispatcher.Unsubscribe<T>();

    /// <summary>Does nothing without a peer.</summary>
    public void SendPacket<T>(IRacePeer? peer, T packet, DeliveryMethod delivery) where T : IPacket<T>, new() =>
        peer?.Send(Encode(packet), PacketType<T>.Channel, delivery);

    /// <summary>Calls the handlers of what has arrived.</summary>
    public virtual void PollEvents() => Host.Poll();

    public virtual void Stop() => Host.Stop();

    /// <summary>Returns the encoded message. The bytes stay valid until the next call on this thread.</summary>
    protected static ReadOnlySpan<byte> Encode<T>(T packet) where T : IPacket<T>, new()
    {
        var writer = t_writer ??= new PacketWriter();
        writer.Clear();
        writer.WritePacket(packet);
        return writer.Written;
    }

    void IPeerEvents.PeerConnected(IRacePeer peer) => OnConnected?.Invoke(peer);

    void IPeerEvents.PeerDisconnected(IRacePeer peer, DisconnectReason reason, SocketError error) =>
        OnDisconnected?.Invoke(peer, reason, error);

    void IPeerEvents.NetworkError(IPEndPoint endPoint, SocketError error) => OnError?.Invoke(endPoint, error);

    /// <summary>One invalid datagram must not end the race for all players.</summary>
    void IPeerEvents.Received(IRacePeer peer, ReadOnlySpan<byte> data)
    {
        try
        {
            _dispatcher.Dispatch(data, peer);
        }
        catch (Exception e)
        {
            int faults = ++_faults.GetOrCreateValue(peer).Value;
            Log.Error($"[NetCommon] Dropped a datagram of {data.Length} bytes from peer {peer.Id}: {e}");
            if (faults == MaxFaults) peer.Disconnect();
        }
    }
}
