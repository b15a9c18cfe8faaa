using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl.Items;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>An item that an offer contains, or may contain.</summary>
/// <param name="Name">Already localised.</param>
/// <param name="Chance">0 to 1, for each draw.</param>
/// <param name="Item">Null for a workshop or a spark plug.</param>
internal sealed record ShopContent(string Name, int Amount, float Chance, Item? Item, string Id)
{
    /// <summary>"2%", "0.5%".</summary>
    public string ChanceText => WriteChance(Chance);

    /// <summary>The bonuses of a workshop, a line for each group; empty for other items.</summary>
    public IEnumerable<string> Bonuses =>
        from section in Services.NftInventory.GetTokenMeta(Id) is { } token ? NFTInventoryItemModel.CreateParamSections(token) : []
        let uses = section.Params.Where(static use => use.Val > 0).Select(static use => $"{use.Name.Localize()} <b>{use.Text}</b>").ToArray()
        where uses is not []
        select "lbl_shop_use".Localize(section.Name.Localize(), string.Join(" · ", uses));

    public static string WriteChance(float chance) => Amounts.FormatPercent(chance * 100);

    /// <summary>Returns the items that can be drawn. Currencies and collectibles come from the same draw, so their weights form one sum.</summary>
    public static ShopContent[] Of(GetShopDropTableByIdResponse table)
    {
        var total = (float)((table.VirtualCurrencyItems ?? []).Sum(static entry => entry.Weight) + (table.Items ?? []).Sum(static entry => entry.Weight));
        return
        [
            .. (table.VirtualCurrencyItems ?? []).Select(entry => Of(entry) with { Chance = entry.Weight / total }),
            .. (table.Items ?? []).Select(entry => Of(entry) with { Chance = entry.Weight / total }),
        ];
    }

    /// <summary>Returns the items that the player gets for certain.</summary>
    public static ShopContent[] Of(GetShopBundleByIdResponse bundle) =>
        [.. (bundle.VirtualCurrencyItems ?? []).Select(Of), .. (bundle.Items ?? []).Select(Of)];

    /// <summary>Shows the item's icon in an image.</summary>
    public void ShowIn(Image image)
    {
        image.OwnColor = null;
        if (Item is not null) image.LoadFromAssetRef(Item.Icon);
        else image.Sprite = Id.StartsWith("plug", StringComparison.Ordinal) ? Icon.Plug : Icon.Workshop;
    }

    private static ShopContent Of(VirtualCurrencyItem entry)
    {
        // A currency that the game does not know goes by the name that the marketplace gives it.
        var item = NftInventoryData.GetPriceItem(entry.CurrencyCode);
        var name = item is null ? entry.DisplayName ?? entry.CurrencyCode ?? "" : string.IsNullOrEmpty(item.TitleId) ? item.Name : item.TitleId.Localize();
        return new(name, entry.Amount, 0, item, entry.CurrencyCode ?? "");
    }

    private static ShopContent Of(DropTableItem entry) => new((entry.DisplayName ?? "").Localize(), entry.Count, 0, null, entry.ExternalId ?? "");
}
