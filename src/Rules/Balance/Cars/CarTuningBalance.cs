namespace QVX.SerializationData.Balance.Impl;

/// <summary>How far a player may tune a car.</summary>
public abstract class CarTuningBalance : BaseBalance
{
    /// <summary>Null: for cars of every class.</summary>
    public CarClassBalance? CarClassRestriction { get; set; }

    /// <summary>Serves every car that has no record of its own.</summary>
    public bool IsCommon { get; set; }

    protected override void Import()
    {
        CarClassRestriction = this.ImportBalance<CarClassBalance>(nameof(CarClassRestriction));
        IsCommon = this.ImportBool(nameof(IsCommon));
    }
}

public sealed class CarGearboxTuningBalance : CarTuningBalance
{
    public float FinalDriveMin { get; set; }
    public float FinalDriveMax { get; set; }

    public float GearMin => 0.4f;
    public float GearMax => 5.0f;

    protected override void Import()
    {
        base.Import();
        FinalDriveMin = this.ImportFloat("Min");
        FinalDriveMax = this.ImportFloat("Max");
    }
}

/// <summary>Power of the nitro against its duration, as parts of the whole.</summary>
public sealed class CarNitroTuningBalance : CarTuningBalance
{
    public float NitroPowerMaxChange { get; set; }
    public float NitroDurationMaxChange { get; set; }

    protected override void Import()
    {
        base.Import();
        NitroPowerMaxChange = this.ImportFloat("Min");
        NitroDurationMaxChange = this.ImportFloat("Max");
    }
}

/// <summary>Power of the engine against traction, as parts of the whole.</summary>
public sealed class CarPowerTractionTuningBalance : CarTuningBalance
{
    public float PowerMaxChange { get; set; }
    public float TractionMaxChange { get; set; }

    protected override void Import()
    {
        base.Import();
        PowerMaxChange = this.ImportFloat("Min");
        TractionMaxChange = this.ImportFloat("Max");
    }
}
