using System.Globalization;
using QVX.Cloud.Shared.Orvane;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Clubs;

namespace QVX.Cloud.Shared.Workshop;

public enum NftWorkshopRarity
{
    Orvane = 1,
    Legendary = 2,
    Epic = 3,
    Rare = 4,
    Common = 5,
}

/// <summary>
/// Calculates the bonuses of the workshop tokens in a club's slots. The rarest token counts most, and each further one less,
/// as defined by the club's settings. Metadata and settings must exist for every occupied slot.
/// </summary>
public static class NftWorkshopSlotExtensions
{
    /// <summary>Returns 0 if the text is not a rarity.</summary>
    public static int GetNftWorkshopRarityAsNumber(string? rarity) => Enum.TryParse<NftWorkshopRarity>(rarity, out var value) ? (int)value : 0;

    /// <summary>Returns the tokens that count when a job begins. A token has no effect while it is being installed or removed.</summary>
    public static IEnumerable<NftWorkshopSlot> WhereReady(this IEnumerable<NftWorkshopSlot> nftSlots, DateTime now) =>
        nftSlots.Where(slot => slot.IsReady(now));

    /// <summary>Sorts by rarity, and then by the time of installation, the earliest first.</summary>
    public static List<NftWorkshopSlot> OrderNftSlots(
        this IEnumerable<NftWorkshopSlot> nftSlots, IReadOnlyDictionary<string, OrvaneTokenMetadata> metadata) =>
        [.. nftSlots.OrderBy(slot => GetNftWorkshopRarityAsNumber(metadata[slot.ItemId!].Rarity)).ThenBy(slot => slot.InstallTime)];

    /// <summary>Converts a bonus in percent to a factor: a job that is 50 percent faster takes 1 / 1.5 of its time.</summary>
    public static float CalculateModifier(float valueInPercents) => 1 / (1 + valueInPercents * 0.01f);

    /// <summary>Returns the bonuses of one token for a type of job, in percent.</summary>
    public static Modifiers GetModifiersPercentsByType(OrvaneTokenMetadata metadata, WorkshopSlotType operationType) => operationType switch
    {
        WorkshopSlotType.Upgrade => new(Parse(metadata.UpgradeSpeedBonus), Parse(metadata.UpgradeCostEfficiency)),
        WorkshopSlotType.Maintenance => new(Parse(metadata.ServicingSpeedBonus), Parse(metadata.ServicingCostEfficiency)),
        WorkshopSlotType.Customization => new(Parse(metadata.CustomizationSpeedBonus), Parse(metadata.CustomizationCostEfficiency)),
        _ => throw new ArgumentOutOfRangeException(nameof(operationType), operationType, "Unknown operation type"),
    };

    /// <summary>Returns the factors of all tokens together on the time and the cost of a job.</summary>
    public static Modifiers GetModifiers(
        this IEnumerable<NftWorkshopSlot>? nftSlots, WorkshopSlotType operationType, IReadOnlyDictionary<string, OrvaneTokenMetadata> allMetadata,
        IReadOnlyList<ClubNftWorkshopBalance> nftWorkshopsSettings)
    {
        float time = 0, cost = 0;
        foreach (var (place, slot) in Occupied(nftSlots).OrderNftSlots(allMetadata).Index())
        {
            var weight = (float)nftWorkshopsSettings[place].BonusesMultiplier;
            var percents = GetModifiersPercentsByType(allMetadata[slot.ItemId!], operationType);
            time += percents.TimeModifier * weight;
            cost += percents.CostModifier * weight;
        }
        return new Modifiers(CalculateModifier(time), CalculateModifier(cost));
    }

    /// <summary>Returns the highest upgrade step that the workshop installs.</summary>
    public static int GetMaxUpgradeLevel(
        this IEnumerable<NftWorkshopSlot>? nftSlots, IReadOnlyDictionary<string, OrvaneTokenMetadata> allMetadata, IWorkshopBalance balance) =>
        Occupied(nftSlots).Select(slot => allMetadata[slot.ItemId!].CarUpgradeLimit).Append(balance.DefaultMaxUpgradeLevel).Max();

    /// <summary>Returns the weight of the token in the slot. If the slot is not in the list, it is the weight of the first one.</summary>
    public static float GetNftSlotBonusMultiplier(
        this IEnumerable<NftWorkshopSlot>? nftSlots, NftWorkshopSlot targetSlot, IReadOnlyDictionary<string, OrvaneTokenMetadata> metadata,
        IReadOnlyList<ClubNftWorkshopBalance> nftWorkshopsSettings) =>
        (float)nftWorkshopsSettings[Math.Max(0, Occupied(nftSlots).OrderNftSlots(metadata).IndexOf(targetSlot))].BonusesMultiplier;

    private static IEnumerable<NftWorkshopSlot> Occupied(IEnumerable<NftWorkshopSlot>? nftSlots) =>
        (nftSlots ?? []).Where(slot => !string.IsNullOrWhiteSpace(slot.HolderId));

    private static float Parse(string? percents) =>
        float.TryParse(percents, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var value) ? value : 0;
}
