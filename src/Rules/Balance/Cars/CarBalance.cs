using Newtonsoft.Json;
using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>A model of car, from which everything about an owned car starts.</summary>
public sealed class CarBalance : BaseBalance, IBalancePostImport, IAssetRefCollection
{
    public string Id { get; set; } = null!;
    public string CarName { get; set; } = null!;
    public BrandBalance Brand { get; set; } = null!;
    public CarClassBalance CarClass { get; set; } = null!;
    public CarRarityBalance Rarity { get; set; } = null!;

    /// <summary>Names the car's model and its physical description.</summary>
    public string AssetName { get; set; } = null!;

    public AssetRef CarIcon { get; set; } = AssetRef.None;

    /// <summary>Neither sold nor driven by bots.</summary>
    public bool Hide { get; set; }

    /// <summary>Of the car as it is bought, in seconds.</summary>
    public float QuarterMileTime { get; set; }

    /// <summary>What a car in perfect condition has to wear off.</summary>
    public int Durability { get; set; }

    public CarCustomizeBalance Customize { get; set; } = null!;
    public CarPreinstalledCustomizeBalance? PreinstalledCustomize { get; set; }
    [Column(null)] public CarClassRarityParamsBalance ClassRarityParams { get; set; } = null!;

    [JsonProperty("_upgrades")] public List<CarUpgradeBalance> Upgrades { get; set; } = [];

    /// <summary>The car's own limits of tuning; the common ones serve a car without.</summary>
    [JsonProperty("_tunings")] public List<CarTuningBalance> Tunings { get; set; } = [];

    /// <summary>Collects what belongs to the car: the upgrades whose names begin with the car's, and its class's parameters.</summary>
    public void PostImport()
    {
        Upgrades = [.. Db.GetAll<CarUpgradeBalance>().Where(upgrade => upgrade.Name.StartsWith(Name, StringComparison.Ordinal))];
        ClassRarityParams = Db.GetAll<CarClassRarityParamsBalance>()
            .FirstOrDefault(parameters => parameters.CarClass == CarClass && parameters.CarRarity == Rarity)!;
    }

    public IEnumerable<AssetRef> GetRefs() => [CarIcon];

    protected override void Import()
    {
        base.Import();
        Tunings = [.. this.ImportBalanceArray<CarTuningBalance>("Tuning") ?? []];
    }
}

public sealed class BrandBalance : BaseBalance, IAssetRefCollection
{
    public string BrandName { get; set; } = null!;
    public AssetRef BrandIcon { get; set; } = AssetRef.None;

    public IEnumerable<AssetRef> GetRefs() => [BrandIcon];
}

public sealed class CarRarityBalance : BaseBalance
{
    /// <summary>From 1, the most common.</summary>
    public int Order { get; set; }
}

/// <summary>A car on sale.</summary>
public sealed class CarDealerCarBalance : BaseBalance
{
    public CarBalance Car { get; set; } = null!;
    public ItemAmount Cost { get; set; } = ItemAmount.None;
}
