using Newtonsoft.Json;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;

namespace QVX.SerializationData.Leaderboard;

public enum SortingOrder
{
    Descending = 0,
    Ascending = 1,
}

public sealed record LeaderboardConfig(string Name, SortingOrder SortingOrder);

public static class LeaderboardNames
{
    public const string StakesSoftLeaderboardName = "stakes-soft";
    public const string StakesHardLeaderboardName = "stakes-hard";
    public const string StakesTimeLeaderboardName = "stakes-time";

    /// <summary>Stands for the current season, whatever its number.</summary>
    public const int CurrentSeason = int.MinValue;

    public static readonly IReadOnlyList<LeaderboardConfig> LeaderboardsConfig =
    [
        new(StakesSoftLeaderboardName, SortingOrder.Descending),
        new(StakesHardLeaderboardName, SortingOrder.Descending),
        new(StakesTimeLeaderboardName, SortingOrder.Ascending),
    ];
}

/// <summary>A row of a leaderboard. Some back ends send it under the module of the balance records.</summary>
[Record, SerializationKnownAs(RecordModule.Data, "QVX.SerializationData.Leaderboard.LeaderboardItem")]
public sealed class LeaderboardItem
{
    public LeaderboardItem() { }

    public LeaderboardItem(string? playerId, double score, string? countryCode, string? userName) =>
        (PlayerId, Score, CountryCode, UserName) = (playerId, score, countryCode, userName);

    public LeaderboardItem(string? playerId, double score, string? countryCode, string? userName, string? car)
        : this(playerId, score, countryCode, userName) => Car = car;

    public LeaderboardItem(string? playerId, double score, string? countryCode, string? userName, long rank, string? car)
        : this(playerId, score, countryCode, userName, car) => Rank = rank;

    public string? PlayerId { get; set; }
    public double Score { get; set; }

    /// <summary>Starts at 1.</summary>
    public long Rank { get; set; }

    public string? UserName { get; set; }
    public string? CountryCode { get; set; }
    public string? Car { get; set; }

    /// <summary>Whether the reward of the row has been claimed.</summary>
    public bool Claimed { get; set; }
}

/// <summary>Makes the back end end a season. Does not change the player's state.</summary>
public sealed class LeaderboardEndSeason(string? sender, int season) : AdminCommand(sender)
{
    [JsonProperty] public int Season { get; set; } = season;

    protected override void Execute() { }
}
