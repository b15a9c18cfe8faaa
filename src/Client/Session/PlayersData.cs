using QVX.Cloud.Shared.Data;

namespace QVX;

/// <summary>Public data of other players, cached for the whole run of the game.</summary>
public sealed class PlayersData
{
    private readonly Dictionary<string, PlayerCacheableData> _playersDataCache = [];

    /// <summary>Returns a player's data. A player whom the back end does not know is named "Unknown".</summary>
    public async Task<PlayerCacheableData> GetPlayerData(string playerId)
    {
        await CachePlayersData(playerId);
        return _playersDataCache.GetValueOrDefault(playerId) ?? new() { Id = playerId, Name = "Unknown" };
    }

    /// <summary>Returns players' data by player id, without those whom the back end does not know.</summary>
    public async Task<Dictionary<string, PlayerCacheableData>> GetPlayersData(params string[] playerIds)
    {
        await CachePlayersData(playerIds);
        return playerIds.Distinct().Where(_playersDataCache.ContainsKey).ToDictionary(id => id, id => _playersDataCache[id]);
    }

    /// <summary>Requests all missing players in one call.</summary>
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
