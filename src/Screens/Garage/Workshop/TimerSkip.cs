using QVX.Cloud.Shared.Workshop;
using SharedClient;

namespace QVX.UI;

/// <summary>Pays to finish a job now, in the player's own or the club's workshop.</summary>
internal static class TimerSkip
{
    /// <returns>False when the car is still there; a player who cannot pay was told so.</returns>
    public static Task<bool> End(WorkshopSlot slot)
    {
        var service = slot.WorkshopType == WorkshopType.ClubWorkshop ? Services.Club.ClubWorkshopService : (Q2X.IWorkshopService)Services.UserWorkshop;
        return service.SkipTimer(
            slot.HolderId!, TimersSkipHelper.GetTimerTypeBySlot(slot.SlotType), slot.WorkshopType, slot.SlotId!, slot.HoldUntil, duration: 0);
    }
}
