using QVX;
using QVX.Cloud.Shared.Workshop;
using QVX.UI;
using SharedClient;
using Vantra;

namespace Game.Debug;

/// <summary>What workshops are at. To end a job costs what it costs every player.</summary>
public sealed class DebugTimers : DebugMenuTab<WorkshopSlot>
{
    public override string Title => "Timers";

    protected override IEnumerable<WorkshopSlot> Entries => TimersSkipHelper.GetAllWorkshopSlots().Where(static slot => slot.IsHold(Services.GetTime()));

    protected override Line Describe(WorkshopSlot entry) => new(
        $"{entry.SlotType}: {Services.User.GetUserCarByServerId(entry.HolderId)?.State.Balance.Name ?? "a car of the club"}",
        JobTime.Format(entry.HoldUntil - Services.GetTime()), "End now", () => TimerSkip.End(entry).Forget());
}
