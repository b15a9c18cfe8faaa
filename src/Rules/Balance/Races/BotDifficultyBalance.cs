using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.SerializationData.Balance.Impl.BotSettings;

/// <summary>The bounds between which a bot's car is better or worse than a player's with the same upgrades.</summary>
public sealed class BotDifficultyBalance : BaseBalance
{
    public RaceMode RaceMode { get; set; }
    public SubdivisionBalance? Subdivision { get; set; }
    public float TorqueMin { get; set; }
    public float TorqueMax { get; set; }

    /// <summary>Taken from the bot's mass.</summary>
    public float WeightMin { get; set; }
    public float WeightMax { get; set; }

    public float GripMin { get; set; }
    public float GripMax { get; set; }

    /// <summary>Taken from the bot's time of a shift.</summary>
    public float GearShiftMin { get; set; }
    public float GearShiftMax { get; set; }

    public float NitroMin { get; set; }
    public float NitroMax { get; set; }
    public float Burnout { get; set; }

    /// <summary>Serves the modes without a record of their own.</summary>
    public bool IsDefault { get; set; }

    protected override void Import()
    {
        // The one enumeration whose letter case matters.
        var mode = this.ImportString(nameof(RaceMode));
        IsDefault = string.IsNullOrEmpty(mode);
        if (!IsDefault) RaceMode = Enum.Parse<RaceMode>(mode!);

        Subdivision = this.ImportBalance<SubdivisionBalance>(nameof(Subdivision));
        TorqueMin = this.ImportFloat(nameof(TorqueMin));
        TorqueMax = this.ImportFloat(nameof(TorqueMax));
        WeightMin = this.ImportFloat(nameof(WeightMin));
        WeightMax = this.ImportFloat(nameof(WeightMax));
        GripMin = this.ImportFloat(nameof(GripMin));
        GripMax = this.ImportFloat(nameof(GripMax));
        GearShiftMin = this.ImportFloat(nameof(GearShiftMin));
        GearShiftMax = this.ImportFloat(nameof(GearShiftMax));
        NitroMin = this.ImportFloat(nameof(NitroMin));
        NitroMax = this.ImportFloat(nameof(NitroMax));
        Burnout = this.ImportFloat(nameof(Burnout));
    }
}
