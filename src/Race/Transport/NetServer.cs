using LiteNetLib;
using QVX.Net.Packets;

namespace QVX.Net;

/// <summary>The server end of the connections. The race loop polls it, so handlers and ticks never overlap.</summary>
public sealed class NetServer : NetCommon
{
    /// <summary>How long to wait between a message and a disconnect. If the disconnect followed at once, the message would never arrive.</summary>
    private static readonly TimeSpan DeliveryTime = TimeSpan.FromMilliseconds(200);

    /// <summary>The longest time to wait for pending messages. Over a bad connection they are resent several times.</summary>
    private static readonly TimeSpan MaxDeliveryTime = TimeSpan.FromSeconds(5);

    private readonly List<(IRacePeer Peer, long Since)> _disconnecting = [];
    private readonly Dictionary<string, string> _playerByKey = [];

    public NetServer(string key, NetEnvironment? environment = null) : base(environment) => NetKey = key;

    /// <summary>The port in use, also when the system chose it.</summary>
    public int LocalPort => Host.LocalPort;

    /// <summary>Assigns a personal key to a player. No other key can then be used for that player's id.</summary>
    public void BindKey(string key, string playerId) => _playerByKey[key] = playerId;

    /// <summary>Whether the peer's key is valid for the player. The shared key is valid for all players without a personal one.</summary>
    public bool IsKeyValidFor(IRacePeer peer, string playerId) =>
        _playerByKey.TryGetValue(peer.Key, out string? owner) ? owner == playerId : !_playerByKey.ContainsValue(playerId);

    /// <summary>Does nothing if the server is already running.</summary>
    public void StartServer(int port, bool loopbackOnly = false)
    {
        if (IsRunning) return;
        Port = port;
        Host.Listen(this, port, key => key == NetKey || _playerByKey.ContainsKey(key), loopbackOnly);
    }

    public void SendPacketAll<T>(T packet, DeliveryMethod delivery) where T : IPacket<T>, new()
    {
        var data = Encode(packet);
        foreach (var peer in Host.Peers)
        {
            if (peer.IsConnected) peer.Send(data, PacketType<T>.Channel, delivery);
        }
    }

    /// <summary>Disconnects a peer after its pending messages have had time to arrive.</summary>
    public void DisconnectAfterDelivery(IRacePeer peer) => _disconnecting.Add((peer, Clock.GetTimestamp()));

    public override void PollEvents()
    {
        base.PollEvents();
        for (int i = _disconnecting.Count - 1; i >= 0; i--)
        {
            if (Clock.GetElapsedTime(_disconnecting[i].Since) < DeliveryTime) continue;
            _disconnecting[i].Peer.Disconnect();
            _disconnecting.RemoveAt(i);
        }
    }

    /// <summary>Completes when all peers have disconnected, or when their pending messages must have arrived.</summary>
    public async Task FinishSending()
    {
        // Counts the pauses instead of measuring the time: distant players need just as long if the race's own clock runs faster.
        for (var passed = TimeSpan.Zero; CountConnections > 0 && passed < MaxDeliveryTime; passed += DeliveryTime / 10)
            await Task.Delay(DeliveryTime / 10, Clock);
    }
}
