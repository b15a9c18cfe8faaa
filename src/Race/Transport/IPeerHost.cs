using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace QVX.Net;

/// <summary>The remote end of a connection. Each connection has its own object for as long as it lasts.</summary>
public interface IRacePeer
{
    /// <summary>For logs only: the id is reused after the peer has disconnected.</summary>
    int Id { get; }

    /// <summary>The key that the peer presented; on a client, the client's own key.</summary>
    string Key { get; }

    bool IsConnected { get; }

    /// <summary>Half the round trip, in milliseconds.</summary>
    int Ping { get; }

    float MillisecondsSinceLastPacket { get; }

    void Send(ReadOnlySpan<byte> data, byte channel, DeliveryMethod delivery);

    /// <summary>Disconnects at once. Messages that have not arrived yet are lost.</summary>
    void Disconnect();
}

/// <summary>Manages connections over datagrams. Tests implement this interface to connect both ends without a socket.</summary>
public interface IPeerHost
{
    bool IsRunning { get; }

    int LocalPort { get; }

    /// <summary>The peers that are connected or connecting.</summary>
    IReadOnlyCollection<IRacePeer> Peers { get; }

    /// <summary>Numbers of packets, bytes and losses as text for logs.</summary>
    string Statistics { get; }

    /// <param name="isKey">Returns whether a key is accepted. Peers without a key are rejected.</param>
    /// <param name="loopbackOnly">Whether to accept connections from this machine only.</param>
    void Listen(IPeerEvents events, int port, Predicate<string> isKey, bool loopbackOnly);

    void Connect(IPeerEvents events, string host, int port, string key);

    /// <summary>Raises all events since the last call, on the caller's thread.</summary>
    void Poll();

    void Stop();
}

public interface IPeerEvents
{
    void PeerConnected(IRacePeer peer);

    void PeerDisconnected(IRacePeer peer, DisconnectReason reason, SocketError error);

    void NetworkError(IPEndPoint endPoint, SocketError error);

    void Received(IRacePeer peer, ReadOnlySpan<byte> data);
}
