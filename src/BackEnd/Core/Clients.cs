using System.Collections.Concurrent;
using QVX.Cloud.Shared.Utilities;

namespace QVX.BackEnd;

/// <summary>Tracks which players each connection may act for: those whose secret internal id it has presented.</summary>
internal sealed class Clients
{
    private readonly ConcurrentDictionary<(string Client, string PlayerId), string> _internalIds = [];

    /// <summary>The connection over which each player last started the game, since the back end started.</summary>
    private readonly ConcurrentDictionary<string, string> _playing = [];

    /// <summary>The client id of this process itself. It owns the files, so it may act for any player.</summary>
    public string Owner { get; } = RandomSource.NewId();

    public void Authorize(string client, string playerId, string internalId)
    {
        if (client.Length > 0) _internalIds[(client, playerId)] = internalId;
    }

    public bool IsAuthorized(string client, string playerId) => client == Owner || _internalIds.ContainsKey((client, playerId));

    public void Play(string client, string playerId) => _playing[playerId] = client;

    /// <summary>False for an earlier client of the player, whose calls may still arrive late.</summary>
    public bool IsPlaying(string client, string playerId) => _playing.GetValueOrDefault(playerId, client) == client;

    /// <summary>Returns a player's internal id, but only to a client that has presented it; otherwise empty.</summary>
    public string GetInternalId(string client, string playerId) => _internalIds.GetValueOrDefault((client, playerId), "");
}
