using QVX.Cloud.Shared.Data;

namespace QVX.UI;

public sealed class CarUnlockScreenModel
{
    /// <summary>Null for a player without one.</summary>
    public CarStateObject? CurrentCar { get; set; }
    public bool CanShowContinueButton { get; set; }
}
