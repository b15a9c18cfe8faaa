using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance;

namespace QVX.BackEnd;

/// <summary>Something on sale. Prices and gifts in coins are those of the lowest class.</summary>
public sealed class ShopOffer : BaseBalance
{
    /// <summary>The list that it stands in.</summary>
    public string Shop { get; set; } = null!;

    public ShopItemType Type { get; set; }

    /// <summary>The item that it is paid with.</summary>
    public string Currency { get; set; } = null!;

    public int Price { get; set; }
    public Gift[] Gives { get; set; } = [];

    /// <summary>The price that is crossed out; 0 for none.</summary>
    public int Was { get; set; }

    /// <summary>How often a player may buy it, a daily deal on its day; 0 for ever again.</summary>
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
        Shop = this.ImportString(nameof(Shop));
        Type = this.ImportEnum<ShopItemType>(nameof(Type));
        Currency = this.ImportString("Price_Item");
        Price = this.ImportInt("Price_Amount");
        Gives = this.ImportGifts(nameof(Gives));
        Was = this.ImportInt(nameof(Was));
        Limit = this.ImportInt(nameof(Limit));
        After = this.ImportString(nameof(After));
        SortingOrder = this.ImportInt(nameof(SortingOrder));
        IsFeatured = this.ImportBool(nameof(IsFeatured));
        Color = this.ImportString(nameof(Color));
        TitleId = this.ImportString(nameof(TitleId));
        DescriptionId = this.ImportString(nameof(DescriptionId));
        Picture = this.ImportString(nameof(Picture));
    }
}
