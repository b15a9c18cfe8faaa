using QVX;
using QVX.Cloud.Shared.Data;
using QVX.UI;
using QVX.UI.TimersScreen;
using Vantra;

namespace SharedClient;

public static class UIRaceHelper
{
    /// <summary>Whether the car can race now. If not, the player is shown why, and what helps.</summary>
    public static bool CanStartRaceForCar(CarState carState)
    {
        if (carState.IsLocked)
        {
            InfoPopup.Open("lbl_car_for_sale");
            return false;
        }
        if (carState.UpgradesState.IsInstalling() || carState.CustomizationState.IsInstalling() || carState.DurabilityState.IsInMaintenance)
        {
            TimersSkipScreen.Open(isRaceBlocker: true).Forget();
            return false;
        }
        if (carState.DurabilityState.DurabilityPercentage > 0) return true;
        ConfirmPopup.Open("lbl_carneedsmaintenance", "lbl_repair_btn", static () => Services.Navigator.ToService(Services.User.CurrentCar!.Id).Forget());
        return false;
    }
}
