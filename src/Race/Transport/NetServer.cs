using LiteNetLib;
using QVX.Net.Packets;

namespace QVX.Net;

/// <summary>The race's listening end. The race loop polls it, so handlers and ticks never overlap.</summary>
public sealed class NetServer : NetCommon
{
    /// <summary>A message followed at once by a disconnect is never delivered; this long after it, it has arrived.</summary>
    private static readonly TimeSpan Farewell = TimeSpan.FromMilliseconds(200);

    /// <summary>Over a bad connection a message is sent several times until it arrives.</summary>
    private static readonly TimeSpan LongestFarewell = TimeSpan.FromSeconds(5);

    private readonly List<(IRacePeer Peer, long Since)> _leaving = [];
    private readonly Dictionary<string, string> _playerOfKey = [];

    public NetServer(string key, NetEnvironment? environment = null) : base(environment) => NetKey = key;

    /// <summary>The port in use, also when the system chose it.</summary>
    public int LocalPort => Host.LocalPort;

    /// <summary>Gives one player a key of his own. Nobody else can then name himself by that player's id.</summary>
    public void BindKey(string key, string playerId) => _playerOfKey[key] = playerId;

    /// <summary>A key that all share speaks for every player without one of his own.</summary>
    public bool IsKeyOf(IRacePeer peer, string playerId) =>
        _playerOfKey.TryGetValue(peer.Key, out string? owner) ? owner == playerId : !_playerOfKey.ContainsValue(playerId);

    /// <summary>A running server ignores the call.</summary>
    public void StartServer(int port, bool loopbackOnly = false)
    {
        if (IsRunning) return;
        Port = port;
        Host.Listen(this, port, key => key == NetKey || _playerOfKey.ContainsKey(key), loopbackOnly);
    }

    public void SendPacketAll<T>(T packet, DeliveryMethod delivery) where T : IPacket<T>, new()
    {
        var data = Encode(packet);
        foreach (var peer in Host.Peers)
        {
            if (peer.IsConnected) peer.Send(data, PacketType<T>.Channel, delivery);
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

    /// <summary>Completes when everybody has left, or when what was sent must have arrived.</summary>
    public async Task FinishSending()
    {
        // Counted, not measured: players far away need the same time, however fast the race's own clock runs.
        for (var passed = TimeSpan.Zero; CountConnections > 0 && passed < LongestFarewell; passed += Farewell / 10) await Task.Delay(Farewell / 10, Clock);
    }
}
