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
        return Find(playerId) ?? new() { Id = playerId, Name = "Unknown" };
    }

    /// <summary>Returns players' data by player id, without those whom the back end does not know.</summary>
    public async Task<Dictionary<string, PlayerCacheableData>> GetPlayersData(params string[] playerIds)
    {
        await CachePlayersData(playerIds);
        return playerIds.Distinct().Select(Find).OfType<PlayerCacheableData>().ToDictionary(player => player.Id!);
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

    /// <summary>Finds a player's data. The cache does not know when the player's own name changes, as it does when they link an account.</summary>
    private PlayerCacheableData? Find(string playerId) => Services.User.GameContext is { PlayerState.Name: { } name } player && player.PlayerId == playerId
        ? new() { Id = playerId, Name = name }
        : _playersDataCache.GetValueOrDefault(playerId);
}

public static partial class Services
{
    public static PlayersData PlayersData => Get<PlayersData>();
}
