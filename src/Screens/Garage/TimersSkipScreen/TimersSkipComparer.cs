namespace QVX.UI.TimersScreen;

/// <summary>Sorts the player's current car first, then by the end of the work.</summary>
public sealed class TimersSkipComparer : IComparer<TimersSkipData>
{
    public int Compare(TimersSkipData? x, TimersSkipData? y) => x is null || y is null
        ? 0
        : (!x.IsCurrentSelectedCar, x.Slot.HoldUntil).CompareTo((!y.IsCurrentSelectedCar, y.Slot.HoldUntil));
}
