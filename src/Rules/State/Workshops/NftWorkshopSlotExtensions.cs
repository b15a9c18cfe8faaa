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
/// What the workshop tokens in a club's slots are worth. The rarest counts first, and each less than the one before, as
/// the club's settings say. The metadata must cover every occupied slot, and so must the settings.
/// </summary>
public static class NftWorkshopSlotExtensions
{
    /// <summary>0 for a text that names none.</summary>
    public static int GetNftWorkshopRarityAsNumber(string? rarity) => Enum.TryParse<NftWorkshopRarity>(rarity, out var value) ? (int)value : 0;

    /// <summary>Those that count when a job begins: a token is worth nothing while it is being installed or removed.</summary>
    public static IEnumerable<NftWorkshopSlot> GetReady(this IEnumerable<NftWorkshopSlot> nftSlots, DateTime now) => nftSlots.Where(slot => slot.IsReady(now));

    /// <summary>By rarity, then the longest installed first.</summary>
    public static List<NftWorkshopSlot> OrderNftSlots(
        this IEnumerable<NftWorkshopSlot> nftSlots, IReadOnlyDictionary<string, OrvaneTokenMetadata> metadata) =>
        [.. nftSlots.OrderBy(slot => GetNftWorkshopRarityAsNumber(metadata[slot.ItemId!].Rarity)).ThenBy(slot => slot.InstallTime)];

    /// <summary>A job that is 50 percent faster takes 1 / 1.5 of its time.</summary>
    public static float CalculateModifier(float valueInPercents) => 1 / (1 + valueInPercents * 0.01f);

    /// <summary>One token's bonuses for a kind of job, in percent.</summary>
    public static Modifiers GetModifiersPercentsByType(OrvaneTokenMetadata metadata, WorkshopSlotType operationType) => operationType switch
    {
        WorkshopSlotType.Upgrade => new(Parse(metadata.UpgradeSpeedBonus), Parse(metadata.UpgradeCostEfficiency)),
        WorkshopSlotType.Maintenance => new(Parse(metadata.ServicingSpeedBonus), Parse(metadata.ServicingCostEfficiency)),
        WorkshopSlotType.Customization => new(Parse(metadata.CustomizationSpeedBonus), Parse(metadata.CustomizationCostEfficiency)),
        _ => throw new ArgumentOutOfRangeException(nameof(operationType), operationType, "Unknown operation type"),
    };

    /// <summary>What all tokens together make of the time and the cost of a job.</summary>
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

    /// <summary>The highest upgrade step that the workshop installs.</summary>
    public static int GetMaxUpgradeLevel(
        this IEnumerable<NftWorkshopSlot>? nftSlots, IReadOnlyDictionary<string, OrvaneTokenMetadata> allMetadata, IWorkshopBalance balance) =>
        Occupied(nftSlots).Select(slot => allMetadata[slot.ItemId!].CarUpgradeLimit).Append(balance.DefaultMaxUpgradeLevel).Max();

    /// <summary>How much the token in the slot counts; for one that is in none of them, as much as the first.</summary>
    public static float GetNftSlotBonusMultiplier(
        this IEnumerable<NftWorkshopSlot>? nftSlots, NftWorkshopSlot targetSlot, IReadOnlyDictionary<string, OrvaneTokenMetadata> metadata,
        IReadOnlyList<ClubNftWorkshopBalance> nftWorkshopsSettings) =>
        (float)nftWorkshopsSettings[Math.Max(0, Occupied(nftSlots).OrderNftSlots(metadata).IndexOf(targetSlot))].BonusesMultiplier;

    private static IEnumerable<NftWorkshopSlot> Occupied(IEnumerable<NftWorkshopSlot>? nftSlots) =>
        (nftSlots ?? []).Where(slot => !string.IsNullOrWhiteSpace(slot.HolderId));

    private static float Parse(string? percents) =>
        float.TryParse(percents, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var value) ? value : 0;
}
