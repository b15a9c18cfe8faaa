namespace QVX.UI.TimersScreen;

/// <summary>The player's own car first, then those that are done soonest.</summary>
public sealed class TimersSkipComparer : IComparer<TimersSkipData>
{
    public int Compare(TimersSkipData? x, TimersSkipData? y) => x is null || y is null
        ? 0
        : (!x.IsCurrentSelectedCar, x.Slot.HoldUntil).CompareTo((!y.IsCurrentSelectedCar, y.Slot.HoldUntil));
}
