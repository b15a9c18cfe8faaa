using System.Collections.Concurrent;

namespace QVX.BackEnd;

/// <summary>Which connection may speak for which players: for those whose secret id it has shown.</summary>
internal sealed class Clients
{
    private readonly ConcurrentDictionary<(string Client, string PlayerId), bool> _introduced = [];

    /// <summary>Whoever sits in this process owns the files, and may speak for anybody.</summary>
    public string Owner { get; } = Guid.NewGuid().ToString();

    public void Introduce(string client, string playerId)
    {
        if (client.Length > 0) _introduced[(client, playerId)] = true;
    }

    public bool SpeaksFor(string client, string playerId) => client == Owner || _introduced.ContainsKey((client, playerId));
}
