namespace QVX.UI;

/// <summary>How race distances are called, and which of them a longer race passes.</summary>
internal static class DistanceTexts
{
    private static readonly (Distance Distance, int Feet, string Mark)[] All =
    [
        (Distance.Distance60Ft, 60, "lbl_testdrive_60ft"),
        (Distance.Distance85Ft, 85, ""),
        (Distance.Distance165Ft, 165, ""),
        (Distance.Distance330Ft, 330, "lbl_testdrive_330ft"),
        (Distance.Distance18, 660, "1/8"),
        (Distance.Distance1000Ft, 1000, "lbl_testdrive_1000ft"),
        (Distance.Distance14, 1320, "1/4"),
        (Distance.Distance12, 2640, "1/2"),
        (Distance.Distance1, 5280, ""),
    ];

    public static string Name(Distance distance) => DistanceToTextSo.Default.ConvertDistanceToText(distance);

    /// <summary>Marks on the way, as shares of the whole; of those too close to another one the longer way stays.</summary>
    public static (float Share, string Text)[] Marks(Distance distance)
    {
        const float closest = .07f, closestToStart = .035f;
        var length = Array.Find(All, entry => entry.Distance == distance).Feet;
        var marks = new List<(float Share, string Text)>();
        foreach (var entry in All.Where(entry => entry.Mark.Length > 0 && entry.Feet < length).OrderByDescending(entry => entry.Feet))
        {
            var share = (float)entry.Feet / length;
            if (share >= closestToStart && (marks.Count == 0 || marks[^1].Share - share >= closest)) marks.Add((share, entry.Mark.Localize()));
        }
        return [.. marks];
    }
}
