namespace QVX.UI;

/// <summary>Two figures of which the one costs the other: power and grip, or the nitro's power and its duration.</summary>
/// <param name="Power">Untuned.</param>
/// <param name="Other">Untuned.</param>
/// <param name="PowerMaxChangePercent">The share of it that tuning adds or takes at most.</param>
/// <param name="CurrentTuningBalance">-1 to 1; above 0 there is more power.</param>
public sealed record TuningBalanceModel(float Power, float Other, float PowerMaxChangePercent, float OtherMaxChangePercent, float CurrentTuningBalance)
{
    public float TunedPower => Power * (1 + CurrentTuningBalance * PowerMaxChangePercent);
    public float TunedOther => Other * (1 - CurrentTuningBalance * OtherMaxChangePercent);

    /// <summary>Where the slider stands: the middle is stock.</summary>
    public float Position => (CurrentTuningBalance + 1) / 2;

    public static float ToBalance(float position) => 2 * position - 1;
}
