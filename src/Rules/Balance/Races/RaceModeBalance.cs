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

    /// <summary>Raced on a race server.</summary>
    public bool IsOnline { get; set; }

    public bool HasBurnout { get; set; }
    public AssetRef Icon { get; set; } = AssetRef.None;
    public TrafficLightBalance? TrafficLight { get; set; }

    /// <summary>Where the tickets of a race come from; null when it costs none.</summary>
    public TicketConfigBalance? TicketConfig { get; set; }

    /// <summary>Duels take the number from the car's <see cref="Pvp.PvpConfigBalance"/> instead.</summary>
    public decimal TicketCost { get; set; }

    /// <summary>Left out of the lists that players see.</summary>
    public bool IsInvisible { get; set; }

    /// <summary>An unlock that a campaign race grants; empty: open from the start.</summary>
    public string? UnlockRequired { get; set; }

    public RewardBalance? BaseReward { get; set; }

    public IEnumerable<AssetRef> GetRefs() => [Icon];
}

/// <summary>A kind of ticket, which comes back over time.</summary>
public sealed class TicketConfigBalance : BaseBalance
{
    public decimal MaxTickets { get; set; }
    public TimeSpan TicketRestoreDuration { get; set; }
    public Items.Item TicketItem { get; set; } = null!;
}
