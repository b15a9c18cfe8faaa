using QVX.SerializationData.Balance.Impl.Divisions;

namespace QVX.SerializationData.Balance.Impl.BotSettings;

/// <summary>The range by which a bot's car differs from a player's with the same upgrades.</summary>
public sealed class BotDifficultyBalance : BaseBalance
{
    [Column(null)] public RaceMode RaceMode { get; set; }
    public SubdivisionBalance? Subdivision { get; set; }
    public float TorqueMin { get; set; }
    public float TorqueMax { get; set; }

    /// <summary>Subtracted from the bot's mass.</summary>
    public float WeightMin { get; set; }
    public float WeightMax { get; set; }

    public float GripMin { get; set; }
    public float GripMax { get; set; }

    /// <summary>Subtracted from the time of the bot's shifts.</summary>
    public float GearShiftMin { get; set; }
    public float GearShiftMax { get; set; }

    public float NitroMin { get; set; }
    public float NitroMax { get; set; }
    public float Burnout { get; set; }

    /// <summary>Whether this applies to all modes without a difficulty of their own.</summary>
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
