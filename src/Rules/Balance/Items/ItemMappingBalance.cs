namespace QVX.SerializationData.Balance.Impl.Items;

/// <summary>The items that have a part in the rules.</summary>
public sealed class ItemMappingBalance : BaseBalance
{
    public Item SoftCurrencyItem { get; set; } = null!;
    public Item HardCurrencyItem { get; set; } = null!;

    /// <summary>The publisher's twin of the soft currency.</summary>
    public Item SoftErcCurrencyItem { get; set; } = null!;

    /// <summary>The publisher's twin of the hard currency.</summary>
    public Item HardErcCurrencyItem { get; set; } = null!;

    public Item AdrenalinEnergyCurrencyItem { get; set; } = null!;

    /// <summary>Points that missions pay and that each day starts without.</summary>
    public Item DailyActivityCurrencyItem { get; set; } = null!;
}
