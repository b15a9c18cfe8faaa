namespace QVX.UI;

/// <summary>Turns the camera back to the whole car whenever the screen is shown.</summary>
public sealed class GarageFreeLookAxisValuesSetter : FreeLookAxisValuesSetter
{
    protected override void OnEnable()
    {
        base.OnEnable();
        Activate("None");
    }
}
