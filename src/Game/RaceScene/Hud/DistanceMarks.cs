using QVX.Cloud.Shared.Utilities;

namespace QVX.UI;

/// <summary>The distances that are marked on the way of a longer race.</summary>
internal static class DistanceMarks
{
    private const float Closest = .07f, ClosestToStart = .035f;

    /// <summary>Longest first. Written short, because there is little room: a fraction is one of a mile.</summary>
    private static readonly (Distance Distance, string Text)[] All =
    [
        (Distance.Distance12, "1/2"), (Distance.Distance14, "1/4"), (Distance.Distance1000Ft, "lbl_testdrive_1000ft"),
        (Distance.Distance18, "1/8"), (Distance.Distance330Ft, "lbl_testdrive_330ft"), (Distance.Distance60Ft, "lbl_testdrive_60ft"),
    ];

    /// <summary>Returns the marks as shares of the race's length. Of two that are too close together, the longer distance stays.</summary>
    public static (float Share, string Text)[] Of(Distance race)
    {
        var marks = new List<(float Share, string Text)>();
        foreach (var (distance, text) in All)
        {
            var share = distance.ToValue() / race.ToValue();
            if (share is >= ClosestToStart and < 1 && (marks.Count == 0 || marks[^1].Share - share >= Closest)) marks.Add((share, text.Localize()));
        }
        return [.. marks];
    }
}
