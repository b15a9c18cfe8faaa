namespace QVX.SerializationData.Balance.Impl.Items;

/// <summary>The items to which the rules refer.</summary>
public sealed class ItemMappingBalance : BaseBalance
{
    public Item SoftCurrencyItem { get; set; } = null!;
    public Item HardCurrencyItem { get; set; } = null!;

    /// <summary>The publisher's counterpart of the soft currency.</summary>
    public Item SoftErcCurrencyItem { get; set; } = null!;

    /// <summary>The publisher's counterpart of the hard currency.</summary>
    public Item HardErcCurrencyItem { get; set; } = null!;

    public Item AdrenalinEnergyCurrencyItem { get; set; } = null!;

    /// <summary>Points earned with missions. They are reset every day.</summary>
    public Item DailyActivityCurrencyItem { get; set; } = null!;
}
