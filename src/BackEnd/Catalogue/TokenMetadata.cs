using System.Globalization;
using QVX.Cloud.Shared.Orvane;

namespace QVX.BackEnd;

internal static class TokenMetadata
{
    /// <summary>Returns the metadata that rules and screens read.</summary>
    public static OrvaneTokenMetadata Of(Token token) => new()
    {
        InventoryItemId = token.Name,
        ExternalId = token.Name,
        ItemClass = token.ItemClass,
        Name = token.TitleId,
        Type = token.Type,
        Rarity = token.Rarity,
        CarUpgradeLimit = token.CarUpgradeLimit,
        UpgradeSlotsCount = token.Slots.ElementAtOrDefault(0),
        ServicingSlotsCount = token.Slots.ElementAtOrDefault(1),
        CustomizationSlotsCount = token.Slots.ElementAtOrDefault(2),
        UpgradeSpeedBonus = Percent(token.Speed, 0),
        ServicingSpeedBonus = Percent(token.Speed, 1),
        CustomizationSpeedBonus = Percent(token.Speed, 2),
        UpgradeCostEfficiency = Percent(token.Cost, 0),
        ServicingCostEfficiency = Percent(token.Cost, 1),
        CustomizationCostEfficiency = Percent(token.Cost, 2),
    };

    private static string Percent(int[] values, int index) => values.ElementAtOrDefault(index).ToString(CultureInfo.InvariantCulture);
}
