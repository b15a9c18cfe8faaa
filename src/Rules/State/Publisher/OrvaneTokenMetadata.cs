/*
 * Holds one token type's marketplace data as JSON fields, with separate groups for cars and
 * workshops. A single type serves both kinds of token, so fields whose key is absent keep their
 * defaults: 0 for the counts and null for the texts. Nothing here parses the percentages or falls
 * back from one rarity to the other; code that reads them has to do both. GetSlotsCount is the
 * only logic and maps a workshop slot type to one of the deserialized counts.
 */
using Newtonsoft.Json;
using QVX.Cloud.Shared.Workshop;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Orvane;

/// <summary>The marketplace's data about a type of token. Bonuses and efficiencies are percentages as text.</summary>
[Record]
public sealed class OrvaneTokenMetadata
{
    [JsonProperty("id")] public string? InventoryItemId { get; set; }
    [JsonProperty("externalId")] public string? ExternalId { get; set; }
    [JsonProperty("class")] public string? ItemClass { get; set; }
    [JsonProperty("edition")] public string? Edition { get; set; }
    [JsonProperty("name")] public string? Name { get; set; }
    [JsonProperty("type")] public string? Type { get; set; }
    [JsonProperty("rarity")] public string? Rarity { get; set; }

    /// <summary>Used if <see cref="Rarity"/> is empty.</summary>
    [JsonProperty("normalRarity")] public string? NormalRarity { get; set; }

    [JsonProperty("description")] public string? Description { get; set; }
    [JsonProperty("image")] public string? Image { get; set; }

    // Only for cars
    [JsonProperty("car Upgrade Limit")] public int CarUpgradeLimit { get; set; }
    /// <summary>
    /// The keys contain spaces and are the wire format, so a C# property can be renamed freely but
    /// its key can't.
    /// </summary>
    [JsonProperty("car Rental Slots")] public int CarRentalSlots { get; set; }
    [JsonProperty("car Loan Slots")] public int CarLoanSlots { get; set; }

    // Of workshops
    [JsonProperty("upgrade Slots")] public int UpgradeSlotsCount { get; set; }
    [JsonProperty("repair Slots")] public int RepairSlotsCount { get; set; }
    [JsonProperty("customization Slots")] public int CustomizationSlotsCount { get; set; }
    [JsonProperty("service Slots")] public int ServicingSlotsCount { get; set; }
    [JsonProperty("upgrade Speed Bonus")] public string? UpgradeSpeedBonus { get; set; }
    [JsonProperty("repair Speed Bonus")] public string? RepairSpeedBonus { get; set; }
    [JsonProperty("customization Speed Bonus")] public string? CustomizationSpeedBonus { get; set; }
    [JsonProperty("service Speed Bonus")] public string? ServicingSpeedBonus { get; set; }
    [JsonProperty("upgrade Cost Efficiency")] public string? UpgradeCostEfficiency { get; set; }
    [JsonProperty("repair Cost Efficiency")] public string? RepairCostEfficiency { get; set; }
    [JsonProperty("customization Cost Efficiency")] public string? CustomizationCostEfficiency { get; set; }
    [JsonProperty("service Cost Efficiency")] public string? ServicingCostEfficiency { get; set; }

    /// <summary>
    /// Maintenance reads the count that arrives under the key "service Slots". A type without an
    /// arm here gives 0 rather than an exception, so a new slot type counts as having no slots
    /// until it gets its own arm.
    /// </summary>
    public int GetSlotsCount(WorkshopSlotType type) => type switch
    {
        WorkshopSlotType.Upgrade => UpgradeSlotsCount,
        WorkshopSlotType.Maintenance => ServicingSlotsCount,
        WorkshopSlotType.Customization => CustomizationSlotsCount,
        _ => 0,
    };
}
