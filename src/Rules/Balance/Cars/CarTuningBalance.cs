namespace QVX.SerializationData.Balance.Impl;

/// <summary>Limits for the tuning of a car.</summary>
public abstract class CarTuningBalance : BaseBalance
{
    /// <summary>Null if cars of all classes are allowed.</summary>
    public CarClassBalance? CarClassRestriction { get; set; }

    /// <summary>Whether these limits apply to every car without limits of its own.</summary>
    public bool IsCommon { get; set; }
}

public sealed class CarGearboxTuningBalance : CarTuningBalance
{
    [Column("Min")] public float FinalDriveMin { get; set; }
    [Column("Max")] public float FinalDriveMax { get; set; }

    public float GearMin => 0.4f;
    public float GearMax => 5.0f;
}

/// <summary>The trade-off between the power of the nitro and its duration, as fractions.</summary>
public sealed class CarNitroTuningBalance : CarTuningBalance
{
    [Column("Min")] public float NitroPowerMaxChange { get; set; }
    [Column("Max")] public float NitroDurationMaxChange { get; set; }
}

/// <summary>The trade-off between engine power and traction, as fractions.</summary>
public sealed class CarPowerTractionTuningBalance : CarTuningBalance
{
    [Column("Min")] public float PowerMaxChange { get; set; }
    [Column("Max")] public float TractionMaxChange { get; set; }
}
