using QVX.Nft;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Collector's pieces look as they do in the shop.</summary>
internal static class CollectionPictures
{
    private const string Offers = "Icons/Offers/";

    public static Task LoadPicture(this RawImage image, NFTInventoryItemModel item)
    {
        var house = $"{Offers}workshop-{item.ItemId}";
        if (Assets.Exists(house)) return image.LoadFromResources(house);
        var kind = item.Type == NFTInventoryItemModel.TypeItem.Workshop ? "workshop" : "plug";
        var look = item.Spark is { IsModifier: true } ? "modifier" : item.Rarity switch
        {
            CommonData.Rarity.None => "common",
            CommonData.Rarity.Orvane => "one-off",
            var rarity => rarity.ToString().ToLowerInvariant(),
        };
        return image.LoadFromResources($"{Offers}{kind}-{look}");
    }

    /// <summary>What players call it; a key.</summary>
    public static string RarityKey(this NFTInventoryItemModel item) => item.Rarity switch
    {
        CommonData.Rarity.None => "",
        CommonData.Rarity.Orvane => "lbl_rarity_unique",
        var rarity => $"lbl_rarity_{rarity.ToString().ToLowerInvariant()}",
    };

    public static void Show(this Marks marks, NFTInventoryItemModel item) =>
        (marks.Lit, marks.Color) = (item.Spark is { IsModifier: true } ? 0 : WorkshopSettings.MarksOf(item.Rarity), item.RarityColor);
}
