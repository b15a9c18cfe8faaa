using QVX.Render;
using QVX.UI;
using Vantra;

namespace Q2X.Dealer;

/// <summary>Beside the dealer's turntable: while the player turns the car, nothing else is in the picture.</summary>
internal sealed class DealerScene : Component
{
    private PlatformRotator _rotator = null!;

    /// <summary>Who cannot turn the car looks at it from where the screen does.</summary>
    [Authored] public required GarageFreeViewCameraController FreeView { get; init; }

    public void RotatorStateChanged(bool activate) => Follow(activate).Forget();

    protected override void OnEnable()
    {
        _rotator = Get<PlatformRotator>()!;
        _rotator.RotateAlways = false;
        _rotator.ActivityChanged += RotatorStateChanged;
    }

    protected override void Update() => FreeView.Enabled = _rotator.CanTurn;

    protected override void OnDisable() => _rotator.ActivityChanged -= RotatorStateChanged;

    /// <summary>The screen stays in the stack: what lies below it would bring another scene.</summary>
    private static async Task Follow(bool isTurning)
    {
        if (Screens.CurrentScreen is not CarDealerScreen dealer) return;
        if (isTurning) await dealer.StepAside();
        else await CarDealerScreen.OpenCarDealer(reloadCars: false);
    }
}
