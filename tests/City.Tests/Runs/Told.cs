using System.Text.RegularExpressions;

namespace QVX.Evenings;

/// <summary>What a process has told of the evening that it has played.</summary>
/// <param name="Fault">Which promise was broken, and how the process ended that has told no more; null for a good evening.</param>
/// <param name="Steps">That were played, up to the fault. Empty when nobody knows them.</param>
/// <param name="Calls">Lines for <see cref="Traffic"/>.</param>
internal sealed partial record Told(int Seed, string? Fault, int[] Steps, List<string> Diary, List<string> Calls)
{
    /// <summary>The same for faults that only differ in who it was, and how much.</summary>
    public string Kind
    {
        get
        {
            // Below the promise stands what has broken it; behind a semicolon, how.
            var broken = Diary.FindLastIndex(IsBroken);
            var what = broken >= 0 && broken + 1 < Diary.Count ? Diary[broken + 1].Split(';')[0] : "";
            return Particulars().Replace($"{Fault} {what}", "…");
        }
    }

    /// <param name="steps">Null for all.</param>
    /// <param name="end">Ends the process, too.</param>
    public static Told Hear(int seed, int[]? steps = null, CancellationToken end = default)
    {
        var (diary, calls) = (new List<string>(), new List<string>());
        string[] arguments = ["play", $"{seed}", "count", .. steps is null ? [] : (string[])[string.Join(',', steps)]];
        var code = Worker.Start(arguments, line => (line.StartsWith(Traffic.Mark, StringComparison.Ordinal) ? calls : diary).Add(line), end);
        steps ??= [.. Enumerable.Range(1, Worker.Steps)];
        if (code == 0) return new(seed, null, steps, diary, calls);

        if (diary.FindLast(IsBroken) is not { } broken)
            return new(seed, code == Worker.StoodStill ? "It stands still." : $"It ends with {code}, without a word.", [], diary, calls);
        var (at, promise) = broken[Worker.Broken.Length..].Split(": ", 2) switch { var parts => (int.Parse(parts[0]), parts[1]) };
        return new(seed, promise, Array.FindAll(steps, step => step <= at), diary, calls);
    }

    private static bool IsBroken(string line) => line.StartsWith(Worker.Broken, StringComparison.Ordinal);

    [GeneratedRegex(@"\b[A-Z]\w*|[-+]?\d[\d.,:]*")]
    private static partial Regex Particulars();
}
