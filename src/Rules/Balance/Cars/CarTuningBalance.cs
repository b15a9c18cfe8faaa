namespace QVX.SerializationData.Balance.Impl;

/// <summary>How far a player may tune a car.</summary>
public abstract class CarTuningBalance : BaseBalance
{
    /// <summary>Null: for cars of every class.</summary>
    public CarClassBalance? CarClassRestriction { get; set; }

    /// <summary>Serves every car that has no record of its own.</summary>
    public bool IsCommon { get; set; }
}

public sealed class CarGearboxTuningBalance : CarTuningBalance
{
    [Column("Min")] public float FinalDriveMin { get; set; }
    [Column("Max")] public float FinalDriveMax { get; set; }

    public float GearMin => 0.4f;
    public float GearMax => 5.0f;
}

/// <summary>Power of the nitro against its duration, as parts of the whole.</summary>
public sealed class CarNitroTuningBalance : CarTuningBalance
{
    [Column("Min")] public float NitroPowerMaxChange { get; set; }
    [Column("Max")] public float NitroDurationMaxChange { get; set; }
}

/// <summary>Power of the engine against traction, as parts of the whole.</summary>
public sealed class CarPowerTractionTuningBalance : CarTuningBalance
{
    [Column("Min")] public float PowerMaxChange { get; set; }
    [Column("Max")] public float TractionMaxChange { get; set; }
}
