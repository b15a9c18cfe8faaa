namespace QVX.UI;

/// <summary>Looks at the car from its side.</summary>
public sealed class CarUpgradeFreeLookAxisValuesSetter : FreeLookAxisValuesSetter
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Activate("Upgrade");
    }
}
