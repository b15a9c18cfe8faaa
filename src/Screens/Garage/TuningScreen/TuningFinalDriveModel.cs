using QVX.Race;

namespace QVX.UI;

/// <summary>The gearbox with the ratios that the player is trying out.</summary>
/// <param name="TuningGraphInfo">Two points for each gear: where it starts to pull, and where it is shifted up.</param>
/// <param name="OverRevLimiter">Revolutions per minute.</param>
public sealed record TuningFinalDriveModel(
    CarCalculator.RpmSpeed[] TuningGraphInfo, int OverRevLimiter, float CurrentFinalDriveValue, float DefaultFinalDriveValue, float FinalDriveMin,
    float FinalDriveMax, float[] CurrentGearsValue, float[] DefaultGearsValue, float GearValueMin, float GearValueMax)
{
    /// <summary>Metres per second.</summary>
    public float MaxSpeed => TuningGraphInfo[^1].Speed;
}
