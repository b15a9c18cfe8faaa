using System.Text.RegularExpressions;

namespace QVX.Simulation;

/// <summary>What a process has told of the evening that it has played.</summary>
/// <param name="Failure">Which promise was broken, and how the process ended that has told no more; null for a good evening.</param>
/// <param name="Steps">That were played, up to the fault. Empty when nobody knows them.</param>
/// <param name="Coverage">Lines for <see cref="Traffic"/>.</param>
internal sealed partial record Told(int Seed, string? Failure, int[] Steps, List<string> Log, List<string> Coverage)
{
    /// <summary>The same for faults that only differ in who it was, and how much.</summary>
    public string Kind
    {
        get
        {
            // Below the promise stands what has broken it; behind a semicolon, how.
            var failure = Log.FindLastIndex(IsFailure);
            var what = failure >= 0 && failure + 1 < Log.Count ? Log[failure + 1].Split(';')[0] : "";
            return Particulars().Replace($"{Failure} {what}", "…");
        }
    }

    /// <param name="steps">Null for all.</param>
    /// <param name="cancellation">Ends the process, too.</param>
    public static Told Hear(int seed, int[]? steps = null, CancellationToken cancellation = default)
    {
        var (log, calls) = (new List<string>(), new List<string>());
        string[] arguments = ["play", $"{seed}", "count", .. steps is null ? [] : (string[])[string.Join(',', steps)]];
        var code = Worker.Start(arguments, line => (line.StartsWith(Traffic.Mark, StringComparison.Ordinal) ? calls : log).Add(line), cancellation);
        steps ??= [.. Enumerable.Range(1, Worker.Steps)];
        if (code == 0) return new(seed, null, steps, log, calls);

        if (log.FindLast(IsFailure) is not { } failure)
            return new(seed, code == Worker.StoodStill ? "It stands still." : $"It ends with {code}, without a word.", [], log, calls);
        var (at, invariant) = failure[Worker.Broken.Length..].Split(": ", 2) switch { var parts => (int.Parse(parts[0]), parts[1]) };
        return new(seed, invariant, Array.FindAll(steps, step => step <= at), log, calls);
    }

    private static bool IsFailure(string line) => line.StartsWith(Worker.Broken, StringComparison.Ordinal);

    [GeneratedRegex(@"\b[A-Z]\w*|[-+]?\d[\d.,:]*")]
    private static partial Regex Particulars();
}
