using System.Text.RegularExpressions;

namespace QVX.Simulation;

/// <summary>The result of a run in a worker process.</summary>
/// <param name="Failure">The invariant that was violated, or how the process ended if it named none; null for a successful run.</param>
/// <param name="Steps">The steps that were run, up to the failure. Empty when they are not known.</param>
/// <param name="Calls">Lines for <see cref="Coverage"/>.</param>
internal sealed partial record RunResult(int Seed, string? Failure, int[] Steps, List<string> Log, List<string> Calls)
{
    /// <summary>The same for failures that differ only in names and numbers.</summary>
    public string FailureKind
    {
        get
        {
            // The line below the invariant says how it was violated; details follow a semicolon.
            var failure = Log.FindLastIndex(IsFailure);
            var what = failure >= 0 && failure + 1 < Log.Count ? Log[failure + 1].Split(';')[0] : "";
            return Particulars().Replace($"{Failure} {what}", "…");
        }
    }

    /// <param name="steps">Null for all.</param>
    /// <param name="cancellation">Also kills the process.</param>
    public static RunResult FromWorker(int seed, int[]? steps = null, CancellationToken cancellation = default)
    {
        var (log, calls) = (new List<string>(), new List<string>());
        string[] arguments = ["play", $"{seed}", "count", .. steps is null ? [] : (string[])[string.Join(',', steps)]];
        var code = Worker.Start(arguments, line => (line.StartsWith(Coverage.Mark, StringComparison.Ordinal) ? calls : log).Add(line), cancellation);
        steps ??= [.. Enumerable.Range(1, Worker.Steps)];
        if (code == 0) return new(seed, null, steps, log, calls);

        if (log.FindLast(IsFailure) is not { } failure)
            return new(seed, code == Worker.TimedOut ? "The run hangs." : $"The process exited with code {code} and named no reason.", [], log, calls);
        var (at, invariant) = failure[Worker.Broken.Length..].Split(": ", 2) switch { var parts => (int.Parse(parts[0]), parts[1]) };
        return new(seed, invariant, Array.FindAll(steps, step => step <= at), log, calls);
    }

    private static bool IsFailure(string line) => line.StartsWith(Worker.Broken, StringComparison.Ordinal);

    [GeneratedRegex(@"\b[A-Z]\w*|[-+]?\d[\d.,:]*")]
    private static partial Regex Particulars();
}
