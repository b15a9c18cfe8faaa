using System.Diagnostics;
using System.Runtime.InteropServices;

namespace QVX.Simulation;

/// <summary>New evenings on all cores, until somebody stops it. Of each new kind of fault, it tells the shortest part that still shows it.</summary>
internal sealed class Chance
{
    private static readonly TimeSpan BetweenReports = TimeSpan.FromMinutes(1);

    private readonly CancellationTokenSource _cancellation = new();
    private readonly Traffic _coverage = new();

    /// <summary>How often each kind has come.</summary>
    private readonly Dictionary<string, int> _failures = [];

    private int _seed, _runs, _steps;
    private long _lastReport = Stopwatch.GetTimestamp();

    /// <summary>No machine plays four evenings a second: the next run begins behind this one.</summary>
    private Chance() => _seed = (int)((DateTime.UtcNow - new DateTime(2026, 1, 1)).TotalSeconds * 4);

    public static int PlayUntilStopped()
    {
        var fuzzer = new Chance();
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, fuzzer.Stop);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, fuzzer.Stop);
        Console.WriteLine($"New evenings from seed {fuzzer._seed + 1} on, until Ctrl-C. ./chance SEED STEPS plays one again.");

        var workers = Enumerable.Range(0, Environment.ProcessorCount).Select(_ => new Thread(fuzzer.RunSeeds)).ToArray();
        foreach (var worker in workers) worker.Start();
        foreach (var worker in workers) worker.Join();
        fuzzer.Report();
        return fuzzer._failures.Count == 0 ? 0 : 1;
    }

    private void Stop(PosixSignalContext signal)
    {
        signal.Cancel = true; // what was found is still told
        _cancellation.Cancel();
    }

    private void RunSeeds()
    {
        while (true)
        {
            var result = Told.Hear(Interlocked.Increment(ref _seed), cancellation: _cancellation.Token);
            if (_cancellation.IsCancellationRequested) return;
            if (Count(result)) Print(Shrink(result));
        }
    }

    /// <returns>Whether it has a fault of a new kind.</returns>
    private bool Count(Told result)
    {
        lock (_failures)
        {
            _runs++;
            _steps += result.Steps.Length;
            foreach (var line in result.Coverage) _coverage.Add(line);
            var times = 0;
            if (result.Failure is not null)
            {
                times = _failures[result.Kind] = _failures.GetValueOrDefault(result.Kind) + 1;
                Console.WriteLine($"... {(times > 1 ? $"{times} times" : "A new one, which is shortened now")}: {result.Failure} ./chance {result.Seed}");
            }
            if (Stopwatch.GetElapsedTime(_lastReport) > BetweenReports) Report();
            return times == 1;
        }
    }

    private void Report()
    {
        _lastReport = Stopwatch.GetTimestamp();
        Console.WriteLine($"--- {DateTime.Now:HH:mm}: {_runs} evenings, {_steps} steps, {_failures.Values.Sum()} faults of {_failures.Count} kinds");
        if (_coverage.FindMissing(Traffic.Calls.Concat(Traffic.Pages)) is { Length: > 0 } missing) Console.WriteLine($"    Never came: {string.Join(", ", missing)}");
    }

    private static void Print(Told result) => Console.WriteLine(
        $"\n### ./chance {result.Seed} {string.Join(',', result.Steps)}\n{string.Join('\n', result.Log.TakeLast(60))}\n{(result.Steps is [] ? result.Failure + "\n" : "")}");

    /// <summary>Leaves out whatever the fault comes without. Most often the last steps alone show it, and they are played in no time.</summary>
    private Told Shrink(Told result)
    {
        if (result.Steps is []) return result; // each try could take as long
        for (var count = 1; count < result.Steps.Length; count *= 2)
            if (Try(result.Steps[^count..])) break;
        for (var length = result.Steps.Length / 2; length > 0; length /= 2)
            for (var end = result.Steps.Length; end > 0; end -= length)
                Try([.. result.Steps[..Math.Max(end - length, 0)], .. result.Steps[Math.Min(end, result.Steps.Length)..]]);
        return result;

        bool Try(int[] steps)
        {
            if (steps is [] || steps.Length >= result.Steps.Length || _cancellation.IsCancellationRequested) return false;
            var shorter = Told.Hear(result.Seed, steps, _cancellation.Token);
            if (shorter.Failure != result.Failure || shorter.Steps is []) return false;
            result = shorter;
            return true;
        }
    }
}
