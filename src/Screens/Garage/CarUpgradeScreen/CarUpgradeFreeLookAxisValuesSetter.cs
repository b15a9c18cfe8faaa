namespace QVX.UI;

/// <summary>Turns the camera to the side of the car.</summary>
public sealed class CarUpgradeFreeLookAxisValuesSetter : FreeLookAxisValuesSetter
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Activate("Upgrade");
    }
}
