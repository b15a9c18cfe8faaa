using Newtonsoft.Json;
using QVX.Serialization;
using QVX.SerializationData.Balance.Ref;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>What the value of an upgrade changes.</summary>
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

    /// <summary>Torque while the nitro burns, in newton metres.</summary>
    Q2Z = 4,
}

/// <summary>A kind of upgrade as players see it.</summary>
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

/// <summary>One upgrade step of one car. Its name begins with the car's; that is how the car finds it.</summary>
public sealed class CarUpgradeBalance : BaseBalance
{
    public UpgradeBaseBalance Base { get; set; } = null!;

    /// <summary>Added to those of the steps before it. <see cref="UpgradeType"/> says what it is.</summary>
    public float Value { get; set; }

    public CarUpgradeTierBalance Tier { get; set; } = null!;
    [Column("Duration")] public TimeSpan InstallDuration { get; set; }

    /// <summary>Steps are installed by tier, then by this.</summary>
    [Column("Index")] public int Order { get; set; }

    [Column("Cost"), JsonProperty("_cost", NullValueHandling = NullValueHandling.Ignore)]
    public ItemArray InstallCost { get; set; } = [];
}
