using QVX.SerializationData.Balance.Impl.Rewards;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.SerializationData.Balance.Impl.Stakes;

/// <summary>The settings for duels with stakes.</summary>
public sealed class StakesBalance : BaseBalance
{
    public RaceTrackBalance? Track { get; set; }
    public decimal Fee { get; set; }

    /// <summary>The K-factor of the Elo rating, which limits how far one duel changes it.</summary>
    public int EloRatingCoefficientK { get; set; } = 60;

    /// <summary>Paid by each player. The winner gets both.</summary>
    public ItemAmount EntryStake { get; set; } = ItemAmount.None;
}

/// <summary>A reward for a range of places on a leaderboard, both ends included.</summary>
public sealed class LeaderboardRewardsBalance : BaseBalance
{
    public string LeaderboardName { get; set; } = null!;
    public int PlaceFrom { get; set; }
    public int PlaceTo { get; set; } = int.MaxValue;
    public RewardBalance? Reward { get; set; }
}
