using Q2X.Dealer;
using Vantra;

namespace QVX.UI;

/// <summary>Comes nearer while the player looks at the details of a car, which he can turn then without a tap before.</summary>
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
