using QVX.Nft;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Loads the pictures of collectibles, which are those of the shop.</summary>
internal static class CollectionPictures
{
    private const string Offers = "Icons/Offers/";

    /// <summary>Names of pictures, by the number of rarity marks.</summary>
    private static readonly string[] Looks = ["common", "common", "rare", "epic", "legendary", "one-off"];

    public static Task LoadPicture(this RawImage image, NFTInventoryItemModel item)
    {
        var marks = WorkshopSettings.MarksOf(item.Rarity);
        return item.Type == NFTInventoryItemModel.TypeItem.Workshop
            ? image.LoadWorkshop(item.ItemId, marks)
            : image.LoadFromResources($"{Offers}plug-{(item.Spark is { IsModifier: true } ? "modifier" : Looks[marks])}");
    }

    /// <summary>Loads the picture of a workshop, or that of its rarity for a workshop that only the publisher knows.</summary>
    public static Task LoadWorkshop(this RawImage image, string itemId, int marks)
    {
        var house = $"{Offers}workshop-{itemId}";
        return image.LoadFromResources(Assets.Exists(house) ? house : $"{Offers}workshop-{Looks[marks]}");
    }

    /// <summary>Returns the localization key of the rarity.</summary>
    public static string RarityKey(this NFTInventoryItemModel item) => item.Rarity switch
    {
        CommonData.Rarity.None => "",
        CommonData.Rarity.Orvane => "lbl_rarity_unique",
        var rarity => $"lbl_rarity_{rarity.ToString().ToLowerInvariant()}",
    };

    public static void Show(this Marks marks, NFTInventoryItemModel item) =>
        (marks.Lit, marks.Color) = (item.Spark is { IsModifier: true } ? 0 : WorkshopSettings.MarksOf(item.Rarity), item.RarityColor);
}
