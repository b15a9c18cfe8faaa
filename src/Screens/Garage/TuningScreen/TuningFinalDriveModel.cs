using QVX.Race;

namespace QVX.UI;

/// <summary>The gearbox as it is being tried out.</summary>
/// <param name="TuningGraphInfo">Two points for each gear: where it begins to pull, and where it is changed.</param>
/// <param name="OverRevLimiter">Revolutions a minute.</param>
public sealed record TuningFinalDriveModel(
    CarCalculator.RpmSpeed[] TuningGraphInfo, int OverRevLimiter, float CurrentFinalDriveValue, float DefaultFinalDriveValue, float FinalDriveMin,
    float FinalDriveMax, float[] CurrentGearsValue, float[] DefaultGearsValue, float GearValueMin, float GearValueMax)
{
    /// <summary>Metres a second.</summary>
    public float MaxSpeed => TuningGraphInfo[^1].Speed;
}
