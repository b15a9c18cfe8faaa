using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace QVX.Net;

/// <summary>The other end of a connection. One object stands for one connection, from its start to its end.</summary>
public interface IRacePeer
{
    /// <summary>For logs only: a number is given out again once its peer has gone.</summary>
    int Id { get; }

    /// <summary>What the peer has proved itself with; on a client, what it was given.</summary>
    string Key { get; }

    bool IsConnected { get; }

    /// <summary>Half the round trip, in milliseconds.</summary>
    int Ping { get; }

    float MillisecondsSinceLastPacket { get; }

    void Send(ReadOnlySpan<byte> data, byte channel, DeliveryMethod delivery);

    /// <summary>Messages still on their way are lost.</summary>
    void Disconnect();
}

/// <summary>Connections over datagrams, behind an interface that the race owns: a test links both ends without a socket.</summary>
public interface IPeerHost
{
    bool IsRunning { get; }

    int LocalPort { get; }

    /// <summary>Peers whose connection stands or is being made.</summary>
    IReadOnlyCollection<IRacePeer> Peers { get; }

    /// <summary>Packets, bytes and losses, for people to read.</summary>
    string Statistics { get; }

    /// <param name="isKey">Decides on a peer by its key. Whoever has none is turned away.</param>
    /// <param name="loopbackOnly">Answer this machine only.</param>
    void Listen(IPeerEvents events, int port, Predicate<string> isKey, bool loopbackOnly);

    void Connect(IPeerEvents events, string host, int port, string key);

    /// <summary>Raises what has happened since the last call, on the caller's thread.</summary>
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
