using QVX.Nft;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Collector's pieces look as they do in the shop.</summary>
internal static class CollectionPictures
{
    private const string Offers = "Icons/Offers/";

    /// <summary>By their marks.</summary>
    private static readonly string[] Looks = ["common", "common", "rare", "epic", "legendary", "one-off"];

    public static Task LoadPicture(this RawImage image, NFTInventoryItemModel item)
    {
        var marks = WorkshopSettings.MarksOf(item.Rarity);
        return item.Type == NFTInventoryItemModel.TypeItem.Workshop
            ? image.LoadWorkshop(item.ItemId, marks)
            : image.LoadFromResources($"{Offers}plug-{(item.Spark is { IsModifier: true } ? "modifier" : Looks[marks])}");
    }

    /// <summary>Its own house; one that only its publisher knows has that of its rarity.</summary>
    public static Task LoadWorkshop(this RawImage image, string itemId, int marks)
    {
        var house = $"{Offers}workshop-{itemId}";
        return image.LoadFromResources(Assets.Exists(house) ? house : $"{Offers}workshop-{Looks[marks]}");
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
