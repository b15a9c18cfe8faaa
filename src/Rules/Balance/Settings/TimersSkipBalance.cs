using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.SerializationData.Balance.Impl.TimersSkip;

/// <summary>The price of ending a workshop job at once.</summary>
public sealed class TimersSkipBalance : BaseBalance
{
    /// <summary>For each minute left.</summary>
    public float APriceParam { get; set; }

    /// <summary>The fixed part.</summary>
    public int BPriceParam { get; set; }

    public Item SkipItem { get; set; } = null!;
}
