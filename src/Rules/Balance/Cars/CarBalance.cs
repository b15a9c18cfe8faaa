using Newtonsoft.Json;
using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>A car model. The state of every owned car is based on it.</summary>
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

    /// <summary>Whether the car is neither sold nor driven by bots.</summary>
    public bool Hide { get; set; }

    /// <summary>The time of the car without upgrades, in seconds.</summary>
    public float QuarterMileTime { get; set; }

    /// <summary>The durability of a car in perfect condition, in units.</summary>
    public int Durability { get; set; }

    public CarCustomizeBalance Customize { get; set; } = null!;
    public CarPreinstalledCustomizeBalance? PreinstalledCustomize { get; set; }
    [Column(null)] public CarClassRarityParamsBalance ClassRarityParams { get; set; } = null!;

    [JsonProperty("_upgrades")] public List<CarUpgradeBalance> Upgrades { get; set; } = [];

    /// <summary>The car's own tuning limits. If there are none, the common ones apply.</summary>
    [JsonProperty("_tunings")] public List<CarTuningBalance> Tunings { get; set; } = [];

    /// <summary>
    /// Adds what belongs to the car: the upgrades whose names begin with the car's
    /// name, and the parameters of its class and rarity.
    /// </summary>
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
    /// <summary>Starts at 1 for the most common.</summary>
    public int Order { get; set; }
}

/// <summary>A car on sale.</summary>
public sealed class CarDealerCarBalance : BaseBalance
{
    public CarBalance Car { get; set; } = null!;
    public ItemAmount Cost { get; set; } = ItemAmount.None;
}
