using QVX;
using QVX.Cloud.Shared.Workshop;
using QVX.UI;
using SharedClient;
using Vantra;

namespace Game.Debug;

/// <summary>Shows the jobs in the workshops. Ending one costs the same as for every player.</summary>
public sealed class DebugTimers : DebugMenuTab<WorkshopSlot>
{
    public override string Title => "Timers";

    protected override IEnumerable<WorkshopSlot> Entries => TimersSkipHelper.GetAllWorkshopSlots().Where(static slot => slot.IsHold(Services.GetTime()));

    protected override Line Describe(WorkshopSlot entry) => new(
        $"{entry.SlotType}: {Services.User.GetUserCarByServerId(entry.HolderId)?.State.Balance.Name ?? "a car of the club"}",
        JobTime.Format(entry.HoldUntil - Services.GetTime()), "End now", () => TimerSkip.End(entry).Forget());
}
