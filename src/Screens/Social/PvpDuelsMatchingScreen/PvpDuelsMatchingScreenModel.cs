using QVX.SerializationData.Items;

namespace QVX.UI;

public sealed class PvpDuelsMatchingScreenModel
{
    /// <summary>Null while one is looked for.</summary>
    public DuelRival? Opponent { get; set; }
    public ScreenState CurrentState { get; set; }

    /// <summary>Null until the bank is there.</summary>
    public DuelTable? Table { get; set; }

    public ItemAmount EntryStake { get; set; } = ItemAmount.None;

    /// <summary>By how much the player has raised last; none when it was not he.</summary>
    public ItemAmount OwnRaise { get; set; } = ItemAmount.None;

    /// <summary>What each had put in before that raise.</summary>
    public ItemAmount StakeBeforeRaise { get; set; } = ItemAmount.None;

    /// <summary>The player may leave, at a price.</summary>
    public bool AllowToExitStakes { get; set; }
}
