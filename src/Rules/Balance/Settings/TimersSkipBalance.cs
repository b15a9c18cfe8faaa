using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.SerializationData.Balance.Impl.TimersSkip;

/// <summary>The price of ending a workshop job at once.</summary>
public sealed class TimersSkipBalance : BaseBalance
{
    /// <summary>Price for each remaining minute.</summary>
    public float APriceParam { get; set; }

    /// <summary>Fixed part of the price.</summary>
    public int BPriceParam { get; set; }

    public Item SkipItem { get; set; } = null!;
}
