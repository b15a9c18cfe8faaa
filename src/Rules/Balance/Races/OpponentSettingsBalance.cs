using System.Globalization;

namespace QVX.SerializationData.Balance.Impl;

/// <summary>The car of a scripted opponent. Its values are those of installed upgrades, and of tuning.</summary>
public sealed class OpponentSettingsBalance : BaseBalance
{
    public CarBalance Car { get; set; } = null!;
    public float Torque { get; set; }
    public float Weight { get; set; }
    public float Grip { get; set; }
    public float ShiftTime { get; set; }

    /// <summary>The opponent has nitro if this is above 0.</summary>
    public float Nitro { get; set; }

    public float Burnout { get; set; }
    public float FinalDriveTuning { get; set; }

    /// <summary>One ratio for each gear; null for the car's own ratios.</summary>
    public List<float>? GearsTuning { get; set; }

    /// <summary>Positive values favour power, negative ones traction.</summary>
    public float PowerTractionBalanceTuning { get; set; }

    /// <summary>Parses a number. Unlike elsewhere, commas separate thousands.</summary>
    public static float ParseFloat(string text) =>
        float.Parse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture);

    protected override void Import()
    {
        base.Import();
        var gears = this.ImportString(nameof(GearsTuning));
        GearsTuning = string.IsNullOrEmpty(gears) ? null : [.. gears.Split(';').Select(ParseFloat)];
    }
}
