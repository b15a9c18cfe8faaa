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

    /// <summary>Above 0 the opponent has nitro.</summary>
    public float Nitro { get; set; }

    public float Burnout { get; set; }
    public float FinalDriveTuning { get; set; }

    /// <summary>One ratio for each gear; null: as the car is built.</summary>
    public List<float>? GearsTuning { get; set; }

    /// <summary>Towards power when above 0, towards traction below.</summary>
    public float PowerTractionBalanceTuning { get; set; }

    /// <summary>Unlike elsewhere, a comma separates thousands.</summary>
    public static float ParseFloat(string text) =>
        float.Parse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture);

    protected override void Import()
    {
        base.Import();
        var gears = this.ImportString(nameof(GearsTuning));
        GearsTuning = string.IsNullOrEmpty(gears) ? null : [.. gears.Split(';').Select(ParseFloat)];
    }
}
