using System.Collections.Concurrent;
using QVX.Cloud.Shared.Utilities;

namespace QVX.BackEnd;

/// <summary>Which connection may speak for which players: for those whose secret id it has shown.</summary>
internal sealed class Clients
{
    private readonly ConcurrentDictionary<(string Client, string PlayerId), string> _internalIds = [];

    /// <summary>Over which connection each player has started his game last, since this back end began.</summary>
    private readonly ConcurrentDictionary<string, string> _playing = [];

    /// <summary>Whoever sits in this process owns the files, and may speak for anybody.</summary>
    public string Owner { get; } = Dice.NewId();

    public void Introduce(string client, string playerId, string internalId)
    {
        if (client.Length > 0) _internalIds[(client, playerId)] = internalId;
    }

    public bool SpeaksFor(string client, string playerId) => client == Owner || _internalIds.ContainsKey((client, playerId));

    public void Play(string client, string playerId) => _playing[playerId] = client;

    /// <summary>False for a game that the player has left: what it had sent may come later.</summary>
    public bool IsPlaying(string client, string playerId) => _playing.GetValueOrDefault(playerId, client) == client;

    /// <summary>Told to the client that has shown it, and to nobody else; empty when it has not.</summary>
    public string GetInternalId(string client, string playerId) => _internalIds.GetValueOrDefault((client, playerId), "");
}
