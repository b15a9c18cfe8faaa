using QVX.SerializationData.Balance.Impl.Rewards;

namespace QVX.SerializationData.Balance.Impl.Divisions;

/// <summary>A reward at the end of a season. The first record whose place is not above the player's place applies.</summary>
public sealed class DivisionCompletionReward : BaseBalance
{
    public DivisionSeasonBalance Division { get; set; } = null!;
    public SubdivisionBalance? Subdivision { get; set; }
    public int MinPlaceRequired { get; set; }

    /// <summary>For each car class, in the order of the classes.</summary>
    public RewardBalance?[] Reward { get; set; } = [];

    public RewardBalance? GetReward(CarClassBalance carClass) => Reward[carClass.Order - 1];
}
