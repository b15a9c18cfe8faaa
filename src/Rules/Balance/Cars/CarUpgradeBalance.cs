using Newtonsoft.Json;
using QVX.Serialization;
using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>What an upgrade changes, and the unit of its value.</summary>
[Record(RecordModule.Data)]
public enum UpgradeType
{
    /// <summary>Torque, in newton metres.</summary>
    Engine = 0,

    /// <summary>Time of a shift, in seconds; negative.</summary>
    DriveTrain = 1,

    /// <summary>Grip.</summary>
    Tires = 2,

    /// <summary>Mass, in kilograms; negative.</summary>
    Weight = 3,

    /// <summary>Torque of the nitro in newton metres.</summary>
    Q2Z = 4,
}

/// <summary>A type of upgrade as it is shown to players.</summary>
public sealed class UpgradeBaseBalance : BaseBalance, IAssetRefCollection
{
    public string NameId { get; set; } = null!;
    public string DescId { get; set; } = null!;
    public AssetRef Icon { get; set; } = AssetRef.None;
    public UpgradeType Type { get; set; }

    public IEnumerable<AssetRef> GetRefs() => [Icon];
}

/// <summary>A group of upgrade steps.</summary>
public sealed class CarUpgradeTierBalance : BaseBalance
{
    public string NameId { get; set; } = null!;
    public int Order { get; set; }
    public string Color { get; set; } = null!;
}

/// <summary>One upgrade step of one car. Its name must begin with the car's name, because that assigns it to the car.</summary>
public sealed class CarUpgradeBalance : BaseBalance
{
    public UpgradeBaseBalance Base { get; set; } = null!;

    /// <summary>Added to the values of the steps before it. Its meaning depends on the <see cref="UpgradeType"/>.</summary>
    public float Value { get; set; }

    public CarUpgradeTierBalance Tier { get; set; } = null!;
    [Column("Duration")] public TimeSpan InstallDuration { get; set; }

    /// <summary>Steps are installed in the order of their tiers, and within a tier in this order.</summary>
    [Column("Index")] public int Order { get; set; }

    [Column("Cost"), JsonProperty("_cost", NullValueHandling = NullValueHandling.Ignore)]
    public ItemArray InstallCost { get; set; } = [];
}
