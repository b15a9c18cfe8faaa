using QVX.Net;

namespace QVX.Race;

/// <summary>Which player may drive which car, and which connection drives it.</summary>
public sealed class RaceSeats
{
    private readonly List<string> _playerIds = [];
    private readonly Dictionary<IRacePeer, int> _peers = [];
    private readonly HashSet<IRacePeer> _ready = [];

    public int CountReady => _ready.Count;

    /// <summary>Adds a player. Players must be added in the order of the cars.</summary>
    public void AddPlayer(string playerId) => _playerIds.Add(playerId);

    public string GetPlayerId(int carIndex) => _playerIds[carIndex];

    /// <summary>Returns −1 for a player without a car.</summary>
    public int GetCarIndex(string playerId) => _playerIds.IndexOf(playerId);

    public bool IsTaken(int carIndex) => _peers.ContainsValue(carIndex);

    public void Assign(IRacePeer peer, int carIndex) => _peers.Add(peer, carIndex);

    /// <summary>Returns null for a peer that was not admitted. Its messages must be ignored.</summary>
    public int? FindCarIndex(IRacePeer peer) => _peers.TryGetValue(peer, out int carIndex) ? carIndex : null;

    public void SetReady(IRacePeer peer)
    {
        if (_peers.ContainsKey(peer)) _ready.Add(peer);
    }

    /// <summary>Frees the car, so that the player can reconnect.</summary>
    public void RemovePeer(IRacePeer peer)
    {
        _peers.Remove(peer);
        _ready.Remove(peer);
    }

    public IEnumerable<IRacePeer> PeersExcept(IRacePeer peer) => _peers.Keys.Where(other => other != peer);
}
