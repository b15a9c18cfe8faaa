using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl.Items;

/// <summary>Something that a player owns an amount of.</summary>
public abstract class Item : BaseBalance, ISpriteRefCollection
{
    public SpriteRef Icon { get; set; } = SpriteRef.None;
    public string TitleId { get; set; } = null!;
    public string DescriptionId { get; set; } = null!;

    /// <summary>Zero: no limit.</summary>
    public decimal MaxInventoryAmount { get; set; }

    /// <summary>Whether amounts may be fractions.</summary>
    public bool Dividable { get; set; }

    public IEnumerable<SpriteRef> GetRefs() => [Icon];
}

/// <summary>The only type of item: money, tickets and points.</summary>
public sealed class CurrencyItem : Item
{
    public CurrencyItem() { }
    public CurrencyItem(string name) => Name = name;

    /// <summary>The publisher's code for the currency.</summary>
    [Newtonsoft.Json.JsonProperty]
    public string OrvaneCurrencyCode => Name.ToUpperInvariant();
}
