using QVX.SerializationData.Balance.Impl.Rewards;

namespace QVX.SerializationData.Balance.Impl.Pvp;

/// <summary>The settings for duels with cars of one class and rarity.</summary>
public sealed class PvpConfigBalance : BaseBalance
{
    public decimal TicketCost { get; set; }
    public RewardBalance? WinReward { get; set; }
    public RewardBalance? LoseReward { get; set; }

    // Additional rewards for club members.
    public RewardBalance? ClubWinReward { get; set; }
    public RewardBalance? ClubLoseReward { get; set; }

    // Additional rewards for tokenised cars.
    public RewardBalance? NftCarWinReward { get; set; }
    public RewardBalance? NftCarLoseReward { get; set; }
}
