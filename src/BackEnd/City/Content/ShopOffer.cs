using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>An offer in a shop. Prices and gifts in coins are those of the lowest car class.</summary>
public sealed class ShopOffer : BaseBalance
{
    /// <summary>The shop that sells it.</summary>
    public string Shop { get; set; } = null!;

    public ShopItemType Type { get; set; }

    /// <summary>The item that it is paid with.</summary>
    [Column("Price_Item")] public string Currency { get; set; } = null!;

    [Column("Price_Amount")] public int Price { get; set; }
    public Gift[] Gives { get; set; } = [];

    /// <summary>The original price, shown crossed out; 0 for none.</summary>
    public int Was { get; set; }

    /// <summary>How often a player may buy it, or a daily deal per day; 0 for no limit.</summary>
    public int Limit { get; set; }

    /// <summary>The campaign race that must be won first.</summary>
    public string? After { get; set; }

    public int SortingOrder { get; set; }
    public bool IsFeatured { get; set; }
    public string? Color { get; set; }
    public string TitleId { get; set; } = null!;
    public string? DescriptionId { get; set; }

    /// <summary>The address of a picture or an icon.</summary>
    public string Picture { get; set; } = null!;

    protected override void Import()
    {
        base.Import();
        Gives = this.ImportGifts(nameof(Gives));
    }
}
