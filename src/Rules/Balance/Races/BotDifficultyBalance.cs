using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.SerializationData.Balance.Impl.BotSettings;

/// <summary>The bounds between which a bot's car is better or worse than a player's with the same upgrades.</summary>
public sealed class BotDifficultyBalance : BaseBalance
{
    [Column(null)] public RaceMode RaceMode { get; set; }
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
    [Column(null)] public bool IsDefault { get; set; }

    protected override void Import()
    {
        base.Import();

        // The one enumeration whose letter case matters.
        var mode = this.ImportString(nameof(RaceMode));
        IsDefault = string.IsNullOrEmpty(mode);
        if (!IsDefault) RaceMode = Enum.Parse<RaceMode>(mode!);
    }
}
