/*
 * Defines the point bands of a ranked season, with their track, rank and rewards. Import turns
 * bounds of zero into open ends, and GameBalance relies on these extreme values to recognise the
 * lowest and the highest band when it looks for a neighbour. The reward methods pick an entry by
 * the order of the car class.
 */
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Balance.Ref;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.SerializationData.Balance.Impl.Divisions;

/// <summary>A range of points within a season.</summary>
public sealed class SubdivisionBalance : BaseBalance
{
    public DivisionSeasonBalance Division { get; set; } = null!;
    public SubdivisionRankBalance SubdivisionRank { get; set; } = null!;

    /// <summary>Both bounds are inclusive. The lowest and the highest subdivision are open at one end.</summary>
    public int MinPoints { get; set; }
    public int MaxPoints { get; set; }

    public RaceTrackBalance RaceTrack { get; set; } = null!;

    // One reward for each car class, in the order of the classes.
    public RewardBalance?[] SubdivisionCompleteReward { get; set; } = [];
    public RewardBalance?[] RaceRewardWin { get; set; } = [];
    public RewardBalance?[] RaceRewardLose { get; set; } = [];

    /// <summary>
    /// Orders count from 1 and indexes from 0: the class with order 1 gets entry 0. An order below
    /// 1 or beyond the array's length throws.
    /// </summary>
    public RewardBalance? GetSubdivisionCompleteReward(CarClassBalance carClass) => SubdivisionCompleteReward[carClass.Order - 1];

    public RewardBalance? GetRaceReward(CarClassBalance carClass, bool isWinner) =>
        (isWinner ? RaceRewardWin : RaceRewardLose)[carClass.Order - 1];

    /// <summary>
    /// The bounds must be read before they are tested, so the base call comes first. A row with 0
    /// and 99 becomes int.MinValue to 99, which also takes in negative scores; 0 can therefore not
    /// serve as a closed bound.
    /// </summary>
    protected override void Import()
    {
        base.Import();
        if (MinPoints == 0) MinPoints = int.MinValue;
        if (MaxPoints == 0) MaxPoints = int.MaxValue;
    }
}

[Record(RecordModule.Data)]
public enum SubdivisionRankTier
{
    Rookie = 0,
    Advanced = 1,
    Elite = 2,
    Expert = 3,
    Hero = 4,
}

public sealed class SubdivisionRankBalance : BaseBalance, ISpriteRefCollection
{
    public SubdivisionRankTier RankTier { get; set; }
    public string RankTitle { get; set; } = null!;
    public SpriteRef RankIcon { get; set; } = SpriteRef.None;
    public string RankLevel { get; set; } = null!;
    public SpriteRef RankPromotionIcon { get; set; } = SpriteRef.None;

    /// <summary>
    /// An icon that is not set is included as SpriteRef.None.
    /// </summary>
    public IEnumerable<SpriteRef> GetRefs() => [RankIcon, RankPromotionIcon];
}
