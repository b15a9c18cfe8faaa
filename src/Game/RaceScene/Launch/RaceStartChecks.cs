using QVX.Cloud.Shared.Game.Helpers;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;

namespace QVX.Race;

/// <summary>Checks in advance for what would make the back end refuse a race, and offers the player a remedy.</summary>
internal static class RaceStartChecks
{
    /// <returns>Whether there was a problem.</returns>
    public static bool ShowFirstProblem(RaceModeBalance mode)
    {
        var car = Services.User.CurrentCar!;
        if (car.State.UpgradesState.IsInstalling() || car.State.CustomizationState.IsInstalling() || car.State.DurabilityState.IsInMaintenance)
            Services.Navigator.ToTimers().Forget();
        else if (car.State.DurabilityState.DurabilityPercentage <= 0)
            ConfirmPopup.Open("lbl_carneedsmaintenance", "lbl_repair_btn", Services.Navigator.CleanAndGoToRepair);
        else
            return MissesTickets(RaceHelper.GetRaceCost(car.State.Balance, mode));
        return true;
    }

    private static bool MissesTickets(ItemAmount cost)
    {
        if (cost.Item is null || Services.User.Inventory!.GetAmount(cost.Item) >= cost.Amount) return false;
        var next = (Services.User.TicketProvider!.GetStorageFor(cost.Item) as TicketStorage)?.RemainingTime ?? TimeSpan.Zero;
        InfoPopup.Open("lbl_need_ticket", next.Format());
        return true;
    }
}
