namespace QVX.UI;

/// <summary>What of a car is tuned.</summary>
public enum TuningType
{
    /// <summary>The whole gearbox.</summary>
    FinalDrive = 0,
    PowerAndTraction = 1,
    Nitro = 2,
}
