using LiteNetLib;
using QVX.Net.Packets;

namespace QVX.Net;

/// <summary>The race's listening end. The race loop polls it, so handlers and ticks never overlap.</summary>
public sealed class NetServer : NetCommon
{
    /// <summary>A message followed at once by a disconnect is never delivered; this long after it, it has arrived.</summary>
    private static readonly TimeSpan Farewell = TimeSpan.FromMilliseconds(200);

    private readonly List<(IRacePeer Peer, long Since)> _leaving = [];

    public NetServer(string key, NetEnvironment? environment = null) : base(environment) => NetKey = key;

    /// <summary>The port in use, also when the system chose it.</summary>
    public int LocalPort => Host.LocalPort;

    /// <summary>A running server ignores the call.</summary>
    public void StartServer(int port, bool loopbackOnly = false)
    {
        if (IsRunning) return;
        Port = port;
        Host.Listen(this, port, NetKey, loopbackOnly);
    }

    public void SendPacketAll<T>(T packet, DeliveryMethod delivery, IRacePeer? except = null) where T : IPacket<T>, new()
    {
        var data = Encode(packet);
        foreach (var peer in Host.Peers)
        {
            if (peer.IsConnected && peer != except) peer.Send(data, PacketType<T>.Channel, delivery);
        }
    }

    /// <summary>Lets what was sent arrive first.</summary>
    public void DisconnectAfterFarewell(IRacePeer peer) => _leaving.Add((peer, Clock.GetTimestamp()));

    public override void PollEvents()
    {
        base.PollEvents();
        for (int i = _leaving.Count - 1; i >= 0; i--)
        {
            if (Clock.GetElapsedTime(_leaving[i].Since) < Farewell) continue;
            _leaving[i].Peer.Disconnect();
            _leaving.RemoveAt(i);
        }
    }

    public override async Task Stop()
    {
        if (IsRunning && CountConnections > 0) await Task.Delay(Farewell, Clock);
        await base.Stop();
    }
}
