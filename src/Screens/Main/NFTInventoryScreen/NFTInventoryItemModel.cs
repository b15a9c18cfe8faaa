using System.Globalization;
using QVX.Cloud.Shared.Orvane;
using QVX.Nft;
using QVX.NftWorkshop;
using Vantra;
using static QVX.Nft.CommonData;
using static QVX.UI.UIParameterSection;

namespace QVX.UI;

/// <summary>A collectible as screens show it.</summary>
public sealed class NFTInventoryItemModel
{
    // Factors for the bars, which are full at a saving of 20%, 78% less time, 30 places and 10 levels.
    public const float DivMaxCostEfficiencyPercentage = 5, DivMaxSpeedBonusPercentage = 1 / .78f, DivMaxSlots = 1 / 30f;
    public const float DivMaxCarUpgradeLimits = .1f, DivMaxCarSlots = 1 / 30f;

    private static readonly string[] ServiceNames = ["lbl_customization_name", "lbl_condition_servicing", "lbl_repair_name", "lbl_upgrade_name"];

    public enum TypeItem { Unknown = 0, Workshop = 1, Spark = 2 }

    public sealed class WorkshopPart
    {
        public WorkshopState State { get; set; }
    }

    public sealed class SparkData
    {
        public bool IsModifier { get; set; }

        /// <summary>How many of the same kind there are.</summary>
        public int Count { get; set; } = 1;
    }

    /// <param name="Name">Localization key.</param>
    public sealed record Section(string Name, IReadOnlyList<Param> Params);

    /// <summary>The id of this very token.</summary>
    public string NftId { get; set; } = "";

    /// <summary>Localization key.</summary>
    public string Name { get; set; } = "";
    public string? Edition { get; set; }
    public string OwnerId { get; set; } = "";

    /// <summary>The id of its kind.</summary>
    public string ItemId { get; set; } = "";
    public TypeItem Type { get; set; }

    /// <summary>The name of its rarity.</summary>
    public string Title { get; set; } = "";
    public string? SubTitle { get; set; }
    public string ImageSrc { get; set; } = "";
    public Rarity Rarity { get; set; }
    public WorkshopPart? Workshop { get; set; }
    public SparkData? Spark { get; set; }
    public IReadOnlyList<Section> ParamSections { get; set; } = [];
    public Color RarityColor { get; set; }

    public static NFTInventoryItemModel CreateWorkshop(string nftId, string itemId, string ownerId, WorkshopState state)
    {
        var model = Create(nftId, itemId, ownerId, out var metadata);
        model.Type = TypeItem.Workshop;
        model.SubTitle = metadata.Type;
        model.ImageSrc = $"{model.Title}/{metadata.Type?.Replace(" ", "")}";
        model.RarityColor = Services.GameplaySettings.Workshops.GetRarityColor(model.Rarity);
        model.ParamSections = CreateParamSections(metadata);
        model.Workshop = new() { State = state };
        return model;
    }

    public static NFTInventoryItemModel CreateSpark(string nftId, string itemId, string ownerId)
    {
        var model = Create(nftId, itemId, ownerId, out var metadata);
        var isModifier = SparkPlugData.IsModifier(metadata);
        model.Type = TypeItem.Spark;
        model.SubTitle = isModifier ? LocalizationKey.SparkModifierTitle : LocalizationKey.GetSparkTitle(model.Title);
        model.ImageSrc = isModifier ? "SPIcons/IconModifier" : "SPIcons/IconSP" + model.Title;
        model.RarityColor = isModifier ? Services.GameplaySettings.Sparks.ModifierColor : Services.GameplaySettings.Sparks.GetRarityColor(model.Rarity);
        model.Spark = new() { IsModifier = isModifier };
        return model;
    }

    public static IReadOnlyList<Section> CreateParamSections(OrvaneTokenMetadata metadata)
    {
        string?[] costs = [metadata.CustomizationCostEfficiency, metadata.ServicingCostEfficiency, metadata.RepairCostEfficiency, metadata.UpgradeCostEfficiency];
        string?[] speeds = [metadata.CustomizationSpeedBonus, metadata.ServicingSpeedBonus, metadata.RepairSpeedBonus, metadata.UpgradeSpeedBonus];
        int[] slots = [metadata.CustomizationSlotsCount, metadata.ServicingSlotsCount, metadata.RepairSlotsCount, metadata.UpgradeSlotsCount];
        return
        [
            new("lbl_cost_efficiency", [.. ServiceNames.Zip(costs, static (name, value) => Percent(name, value, DivMaxCostEfficiencyPercentage))]),
            new("lbl_speed_bonus", [.. ServiceNames.Zip(speeds, static (name, value) => Percent(name, value, DivMaxSpeedBonusPercentage))]),
            new("lbl_workshop_slots", [.. ServiceNames.Zip(slots, static (name, value) => Number(name, value, DivMaxSlots))]),
            new("lbl_workshop_cars",
            [
                Number("lbl_limit_upgrade", metadata.CarUpgradeLimit, DivMaxCarUpgradeLimits),
                Number("lbl_rental_slots", metadata.CarRentalSlots, DivMaxCarSlots), Number("lbl_loan_slots", metadata.CarLoanSlots, DivMaxCarSlots),
            ]),
        ];
    }

    private static NFTInventoryItemModel Create(string nftId, string itemId, string ownerId, out OrvaneTokenMetadata metadata)
    {
        metadata = Services.NftInventory.GetTokenMeta(itemId) ?? new(); // the catalogue may no longer contain it
        var rarity = GetRarity(metadata);
        return new() { NftId = nftId, ItemId = itemId, OwnerId = ownerId, Name = metadata.Name ?? "", Edition = metadata.Edition, Rarity = rarity, Title = rarity.ToString() };
    }

    private static Param Percent(string name, string? value, float factor) => new(name, WorkshopData.WithPercentage(value).Replace("%", Amounts.PercentSign), WorkshopData.FromPercentage(value) * factor);
    private static Param Number(string name, int value, float factor) => new(name, value.ToString(CultureInfo.InvariantCulture), value * factor);
}
