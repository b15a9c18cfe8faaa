using QVX.Render;
using QVX.UI;
using Vantra;

namespace Q2X.Dealer;

/// <summary>Hides the dealer's screen while the player turns the car on the turntable.</summary>
internal sealed class DealerScene : Component
{
    private PlatformRotator _rotator = null!;

    /// <summary>Lets the player look around while the car can be turned.</summary>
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

    /// <summary>Keeps the hidden screen on the stack: the one below it would load another scene.</summary>
    private static async Task Follow(bool isTurning)
    {
        if (Screens.CurrentScreen is not CarDealerScreen dealer) return;
        if (isTurning) await dealer.HideInterface();
        else if (dealer.IsPageHidden) await CarDealerScreen.OpenCarDealer(reloadCars: false);
    }
}
