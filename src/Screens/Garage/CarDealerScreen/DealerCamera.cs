using Q2X.Dealer;
using Vantra;

namespace QVX.UI;

/// <summary>Zooms in while the details of a car are open; the car can then be turned without tapping it first.</summary>
public sealed class DealerCamera : FreeLookAxisValuesSetter
{
    public bool IsNear
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Activate(value ? "DealerInfo" : "None");
            if (Scenes.Find<PlatformRotator>() is { } rotator) rotator.RotateAlways = value;
        }
    }

    protected override void OnDisable() => IsNear = false;
}
