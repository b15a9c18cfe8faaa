using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Workshop;

namespace QVX.UI;

/// <summary>A collectible workshop, as it is shown.</summary>
/// <param name="NftId">The id of this very token.</param>
/// <param name="ItemId">The id of its kind.</param>
/// <param name="Title">Localization key, or the name itself.</param>
/// <param name="Marks">The rarity, from 1 to 5.</param>
public sealed record CollectibleWorkshop(string NftId, string ItemId, string OwnerId, string Title, int Marks)
{
    /// <summary>Its parameters; null for a kind that the catalogue does not know.</summary>
    public OrvaneTokenMetadata? Metadata => Services.NftInventory.GetTokenMeta(ItemId);

    public static CollectibleWorkshop Of(NftWorkshopSlot slot)
    {
        var kind = Services.NftInventory.GetMetaData(slot.ItemId);
        var rarity = NftWorkshopSlotExtensions.GetNftWorkshopRarityAsNumber(kind?.TokenMetadata?.Rarity);
        return new(slot.HolderId ?? "", slot.ItemId ?? "", slot.InstallerId ?? "", kind?.DisplayName ?? slot.ItemId ?? "", rarity == 0 ? 1 : 6 - rarity);
    }
}
