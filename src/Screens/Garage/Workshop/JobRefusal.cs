using QVX.Cloud.Shared.Remote;
using QVX.Cloud.Shared.Workshop;
using SharedClient;

namespace QVX.UI;

/// <summary>Tells the player why the workshop did not accept their car.</summary>
internal static class JobRefusal
{
    /// <param name="error">Localization key of the message for results without an explanation.</param>
    public static void ReportIfRefused(WorkshopSlotPlaceResult result, string carObjectId, string error)
    {
        if (result != WorkshopSlotPlaceResult.Placed) InfoPopup.Open(Explain(result, carObjectId) ?? error);
    }

    /// <summary>Logs a failed order. The player is not told that it was refused if only the response may have been lost.</summary>
    /// <param name="error">Localization key of the message for a refused order.</param>
    public static void ReportFailure(Exception exception, string error)
    {
        Log.Error(exception);
        if (!exception.IsReported()) InfoPopup.Open(error);
    }

    private static string? Explain(WorkshopSlotPlaceResult result, string carObjectId) => result switch
    {
        WorkshopSlotPlaceResult.SlotsOccupied => LocalizationKey.AllSlotsBusy,
        WorkshopSlotPlaceResult.AlreadyHeld => TimersSkipHelper.GetCarHeldSlot(carObjectId)?.SlotType switch
        {
            WorkshopSlotType.Upgrade => LocalizationKey.CarInUpgradeInfo,
            WorkshopSlotType.Customization => LocalizationKey.CarInCustomizationInfo,
            WorkshopSlotType.Maintenance => LocalizationKey.CarInMaintenanceInfo,
            _ => null,
        },
        WorkshopSlotPlaceResult.PriceRaised => "lbl_price_raised",
        WorkshopSlotPlaceResult.Error when Services.User.GetUserCarByServerId(carObjectId) is { State.IsLocked: true } => "lbl_car_for_sale",
        _ => null,
    };
}
