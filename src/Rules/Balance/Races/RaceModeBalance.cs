using QVX.Serialization;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl;

[Record(RecordModule.Data)]
public enum RaceMode
{
    Trial = 0,
    Campaign = 1,
    PvP = 2,
    Tournament = 3,
    Tuning = 4,
    PvPAnte = 5,
    Free = 6,
    Divisions = 7,
}

public sealed class RaceModeBalance : BaseBalance, IAssetRefCollection
{
    public string TitleId { get; set; } = null!;
    public RaceMode Mode { get; set; }

    /// <summary>Whether the race runs on a race server.</summary>
    public bool IsOnline { get; set; }

    public bool HasBurnout { get; set; }
    public AssetRef Icon { get; set; } = AssetRef.None;
    public TrafficLightBalance? TrafficLight { get; set; }

    /// <summary>The type of ticket that a race costs; null if it is free.</summary>
    public TicketConfigBalance? TicketConfig { get; set; }

    /// <summary>The number of tickets that a race costs. Duels use the <see cref="Pvp.PvpConfigBalance"/> of the car instead.</summary>
    public decimal TicketCost { get; set; }

    /// <summary>Whether the mode is hidden in the lists that players see.</summary>
    public bool IsInvisible { get; set; }

    /// <summary>The unlock that makes the mode available, which a campaign race grants; empty if it is always available.</summary>
    public string? UnlockRequired { get; set; }

    public RewardBalance? BaseReward { get; set; }

    public IEnumerable<AssetRef> GetRefs() => [Icon];
}

/// <summary>A type of ticket. Tickets are restored over time.</summary>
public sealed class TicketConfigBalance : BaseBalance
{
    public decimal MaxTickets { get; set; }
    public TimeSpan TicketRestoreDuration { get; set; }
    public Items.Item TicketItem { get; set; } = null!;
}
