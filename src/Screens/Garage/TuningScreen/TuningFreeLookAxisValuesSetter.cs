namespace QVX.UI;

/// <summary>Looks at the car from its side.</summary>
public sealed class TuningFreeLookAxisValuesSetter : FreeLookAxisValuesSetter
{
    public const string TuningStateName = "Tuning";

    protected override void OnEnable()
    {
        base.OnEnable();
        Activate(TuningStateName);
    }
}
