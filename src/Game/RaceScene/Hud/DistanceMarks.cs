using QVX.Cloud.Shared.Utilities;

namespace QVX.UI;

/// <summary>The lengths that a race passes on its way.</summary>
internal static class DistanceMarks
{
    private const float Closest = .07f, ClosestToStart = .035f;

    /// <summary>Longest first, with little room: a fraction is one of a mile.</summary>
    private static readonly (Distance Distance, string Text)[] All =
    [
        (Distance.Distance12, "1/2"), (Distance.Distance14, "1/4"), (Distance.Distance1000Ft, "lbl_testdrive_1000ft"),
        (Distance.Distance18, "1/8"), (Distance.Distance330Ft, "lbl_testdrive_330ft"), (Distance.Distance60Ft, "lbl_testdrive_60ft"),
    ];

    /// <summary>As shares of the whole; of those too close to another one the longer way stays.</summary>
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
