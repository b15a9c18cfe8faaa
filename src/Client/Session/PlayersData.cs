using QVX.Cloud.Shared.Data;

namespace QVX;

/// <summary>What everybody may know of other players. Who was asked for once is known for the whole run.</summary>
public sealed class PlayersData
{
    private readonly Dictionary<string, PlayerCacheableData> _playersDataCache = [];

    /// <summary>Somebody whom the back end does not know is called "Unknown".</summary>
    public async Task<PlayerCacheableData> GetPlayerData(string playerId)
    {
        await CachePlayersData(playerId);
        return _playersDataCache.GetValueOrDefault(playerId) ?? new() { Id = playerId, Name = "Unknown" };
    }

    /// <summary>By their ids, without those whom the back end does not know.</summary>
    public async Task<Dictionary<string, PlayerCacheableData>> GetPlayersData(params string[] playerIds)
    {
        await CachePlayersData(playerIds);
        return playerIds.Distinct().Where(_playersDataCache.ContainsKey).ToDictionary(id => id, id => _playersDataCache[id]);
    }

    /// <summary>One question for all who are missing.</summary>
    public async Task CachePlayersData(params string[] playerIds)
    {
        var missing = playerIds.Distinct().Where(id => !string.IsNullOrWhiteSpace(id) && !_playersDataCache.ContainsKey(id)).ToArray();
        if (missing is []) return;
        var answer = await Services.Server.MethodExecutor.GetPlayersCacheableData(Services.User.GameContext?.PlayerId ?? "", missing);
        foreach (var player in answer.PlayersData)
            if (player.Id is not null) _playersDataCache[player.Id] = player;
    }
}

public static partial class Services
{
    public static PlayersData PlayersData => Get<PlayersData>();
}
