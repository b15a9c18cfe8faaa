using QVX.SerializationData.Balance.Impl.Rewards;

namespace QVX.SerializationData.Balance.Impl.Pvp;

/// <summary>Duels with the cars of one class and rarity.</summary>
public sealed class PvpConfigBalance : BaseBalance
{
    public decimal TicketCost { get; set; }
    public RewardBalance? WinReward { get; set; }
    public RewardBalance? LoseReward { get; set; }

    // On top, for club members.
    public RewardBalance? ClubWinReward { get; set; }
    public RewardBalance? ClubLoseReward { get; set; }

    // On top, for a tokenised car.
    public RewardBalance? NftCarWinReward { get; set; }
    public RewardBalance? NftCarLoseReward { get; set; }
}
