using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;

namespace QVX.UI;

/// <summary>A collector's workshop, as it is shown.</summary>
/// <param name="NftId">This one instance.</param>
/// <param name="ItemId">Its kind.</param>
/// <param name="Title">A key, or the name itself.</param>
/// <param name="Marks">How rare it is, from 1 to 5.</param>
public sealed record ClubWorkshopPiece(string NftId, string ItemId, string OwnerId, string Title, int Marks)
{
    /// <summary>What it does; null for a kind that the catalogue does not know.</summary>
    public OrvaneTokenMetadata? Metadata => Services.NftInventory.GetTokenMeta(ItemId);

    public static ClubWorkshopPiece Of(NftWorkshopSlot slot)
    {
        var kind = Services.NftInventory.GetMetaData(slot.ItemId);
        var rarity = NftWorkshopSlotExtensions.GetNftWorkshopRarityAsNumber(kind?.TokenMetadata?.Rarity);
        return new(slot.HolderId ?? "", slot.ItemId ?? "", slot.InstallerId ?? "", kind?.DisplayName ?? slot.ItemId ?? "", rarity == 0 ? 1 : 6 - rarity);
    }
}
