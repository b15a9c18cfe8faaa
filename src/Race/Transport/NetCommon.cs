using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using LiteNetLib;
using QVX.Net.Packets;

namespace QVX.Net;

/// <summary>
/// Carries race messages between a server and its clients. Messages arrive while <see cref="PollEvents"/> runs, on its caller's
/// thread; sending is possible from any.
/// </summary>
public abstract class NetCommon : IPeerEvents
{
    public const int DefaultPort = 5004;
    public const int DisconnectTimeout = 30000;
    public const int ReconnectionDelay = 500;
    public const int MaxConnectAttempts = 60;

    /// <summary>A peer that sends this many datagrams that can't be handled is disconnected.</summary>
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
    /// Opens the server that a developer has started, if both have it from <c>RACE_SERVER_KEY</c>; else nothing but what this process
    /// has started itself.
    /// </summary>
    public static string DefaultKey { get; } = Environment.GetEnvironmentVariable("RACE_SERVER_KEY") is { Length: > 0 } key
        ? key
        : Convert.ToHexString(RandomNumberGenerator.GetBytes(16));

    /// <summary>Proves that a peer belongs to the race. Never logged.</summary>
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

    /// <summary>A second handler for the same message replaces the first.</summary>
    public void Subscribe<T>(Action<T, IRacePeer> handler) where T : IPacket<T>, new() => _dispatcher.Subscribe(handler);

    public void Unsubscribe<T>() where T : IPacket<T>, new() => _dispatcher.Unsubscribe<T>();

    /// <summary>Without a peer nothing is sent.</summary>
    public void SendPacket<T>(IRacePeer? peer, T packet, DeliveryMethod delivery) where T : IPacket<T>, new() =>
        peer?.Send(Encode(packet), PacketType<T>.Channel, delivery);

    /// <summary>Calls the handlers of what has arrived.</summary>
    public virtual void PollEvents() => Host.Poll();

    public virtual void Stop() => Host.Stop();

    /// <summary>The bytes stay valid until this thread encodes again.</summary>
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

    /// <summary>One datagram that can't be handled must not end the race for everybody.</summary>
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
