namespace QVX.UI;

/// <summary>The kinds of tuning.</summary>
public enum TuningType
{
    /// <summary>The whole gearbox.</summary>
    FinalDrive = 0,
    PowerAndTraction = 1,
    Nitro = 2,
}
