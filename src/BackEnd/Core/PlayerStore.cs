using System.Collections.Concurrent;
using Q2X.Server.Embedded;

namespace QVX.BackEnd;

/// <summary>Caches recently used players.</summary>
internal sealed class PlayerStore(BackEndSetup setup, StateArchive archive, MonotonicClock clock)
{
    private static readonly TimeSpan Idle = TimeSpan.FromMinutes(10);

    private readonly ConcurrentDictionary<string, StoredPlayer> _players = [];
    private readonly LocalStateFileStorage _files = new(setup.Files, archive, setup.Time);

    /// <summary>Runs work on a player while holding their lock, after loading them and setting their clock.</summary>
    public T Use<T>(string playerId, Func<StoredPlayer, T> work)
    {
        while (true)
        {
            var player = _players.GetOrAdd(playerId, static id => new StoredPlayer(id));
            lock (player.Gate)
            {
                // Evicted while this thread waited: another thread may have loaded a newer copy.
                if (_players.GetValueOrDefault(playerId) != player) continue;

                player.LastUse = player.Clock.Now = clock.Read();
                if (player.Game is null) player.Load(_files, setup);
                return work(player);
            }
        }
    }

    public void Save(StoredPlayer player) => _files.Save(player.Id, player.ToFile());

    public void ForgetIdle()
    {
        var now = clock.Read();
        foreach (var (id, player) in _players)
            if (now - player.LastUse > Idle && player.Gate.TryEnter())
            {
                _players.TryRemove(id, out _);
                player.Gate.Exit();
            }
    }
}
