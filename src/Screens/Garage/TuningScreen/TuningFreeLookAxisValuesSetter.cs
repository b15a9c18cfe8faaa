namespace QVX.UI;

/// <summary>Turns the camera to the side of the car.</summary>
public sealed class TuningFreeLookAxisValuesSetter : FreeLookAxisValuesSetter
{
    public const string TuningStateName = "Tuning";

    protected override void OnEnable()
    {
        base.OnEnable();
        Activate(TuningStateName);
    }
}
