namespace QVX.UI;

/// <summary>Two figures that are traded against each other: power and grip, or the power and the duration of the nitro.</summary>
/// <param name="Power">Untuned.</param>
/// <param name="Other">Untuned.</param>
/// <param name="PowerMaxChangePercent">The largest change by tuning, as a share of the power.</param>
/// <param name="CurrentTuningBalance">-1 to 1; above 0 there is more power.</param>
public sealed record TuningBalanceModel(float Power, float Other, float PowerMaxChangePercent, float OtherMaxChangePercent, float CurrentTuningBalance)
{
    public float TunedPower => Power * (1 + CurrentTuningBalance * PowerMaxChangePercent);
    public float TunedOther => Other * (1 - CurrentTuningBalance * OtherMaxChangePercent);

    /// <summary>The position of the slider, 0 to 1; the middle is stock.</summary>
    public float Position => (CurrentTuningBalance + 1) / 2;

    public static float ToBalance(float position) => 2 * position - 1;
}
