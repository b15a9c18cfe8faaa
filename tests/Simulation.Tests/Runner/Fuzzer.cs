using System.Diagnostics;
using System.Runtime.InteropServices;

namespace QVX.Simulation;

/// <summary>Runs new seeds on all cores until it is stopped. Of each new kind of failure, it prints the fewest steps that still reproduce it.</summary>
internal sealed class Fuzzer
{
    private static readonly TimeSpan BetweenReports = TimeSpan.FromMinutes(1);

    private readonly CancellationTokenSource _cancellation = new();
    private readonly Coverage _coverage = new();

    /// <summary>How often each kind of failure has occurred, by <see cref="RunResult.FailureKind"/>.</summary>
    private readonly Dictionary<string, int> _failures = [];

    private int _seed, _runs, _steps;
    private long _lastReport = Stopwatch.GetTimestamp();

    /// <summary>Seeds are taken from the clock. No machine runs four of them in a second, so the next start continues behind this one.</summary>
    private Fuzzer() => _seed = (int)((DateTime.UtcNow - new DateTime(2026, 1, 1)).TotalSeconds * 4);

    public static int RunUntilStopped()
    {
        var fuzzer = new Fuzzer();
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, fuzzer.Stop);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, fuzzer.Stop);
        Console.WriteLine($"Running new seeds from {fuzzer._seed + 1} on, until Ctrl-C. ./chance SEED STEPS repeats one.");

        var workers = Enumerable.Range(0, Environment.ProcessorCount).Select(_ => new Thread(fuzzer.RunSeeds)).ToArray();
        foreach (var worker in workers) worker.Start();
        foreach (var worker in workers) worker.Join();
        fuzzer.Report();
        return fuzzer._failures.Count == 0 ? 0 : 1;
    }

    private void Stop(PosixSignalContext signal)
    {
        signal.Cancel = true; // results are still printed
        _cancellation.Cancel();
    }

    private void RunSeeds()
    {
        while (true)
        {
            var result = RunResult.FromWorker(Interlocked.Increment(ref _seed), cancellation: _cancellation.Token);
            if (_cancellation.IsCancellationRequested) return;
            if (Count(result)) Print(Shrink(result));
        }
    }

    /// <returns>Whether it is a new kind of failure.</returns>
    private bool Count(RunResult result)
    {
        lock (_failures)
        {
            _runs++;
            _steps += result.Steps.Length;
            foreach (var line in result.Calls) _coverage.Add(line);
            var times = 0;
            if (result.Failure is not null)
            {
                times = _failures[result.FailureKind] = _failures.GetValueOrDefault(result.FailureKind) + 1;
                Console.WriteLine($"... {(times > 1 ? $"{times} times" : "New, and being shrunk now")}: {result.Failure} ./chance {result.Seed}");
            }
            if (Stopwatch.GetElapsedTime(_lastReport) > BetweenReports) Report();
            return times == 1;
        }
    }

    private void Report()
    {
        _lastReport = Stopwatch.GetTimestamp();
        Console.WriteLine($"--- {DateTime.Now:HH:mm}: {_runs} runs, {_steps} steps, {_failures.Values.Sum()} failures of {_failures.Count} kinds");
        if (_coverage.FindMissing(Coverage.Calls.Concat(Coverage.Pages)) is { Length: > 0 } missing) Console.WriteLine($"    Not covered: {string.Join(", ", missing)}");
    }

    private static void Print(RunResult result) => Console.WriteLine(
        $"\n### ./chance {result.Seed} {string.Join(',', result.Steps)}\n{string.Join('\n', result.Log.TakeLast(60))}\n{(result.Steps is [] ? result.Failure + "\n" : "")}");

    /// <summary>Leaves out all steps that the failure does not need. Most often the last few are enough, and those run quickly.</summary>
    private RunResult Shrink(RunResult result)
    {
        if (result.Steps is []) return result; // the run had to be killed, and so might each attempt
        for (var count = 1; count < result.Steps.Length; count *= 2)
            if (Try(result.Steps[^count..])) break;
        for (var length = result.Steps.Length / 2; length > 0; length /= 2)
            for (var end = result.Steps.Length; end > 0; end -= length)
                Try([.. result.Steps[..Math.Max(end - length, 0)], .. result.Steps[Math.Min(end, result.Steps.Length)..]]);
        return result;

        bool Try(int[] steps)
        {
            if (steps is [] || steps.Length >= result.Steps.Length || _cancellation.IsCancellationRequested) return false;
            var shorter = RunResult.FromWorker(result.Seed, steps, _cancellation.Token);
            if (shorter.Failure != result.Failure || shorter.Steps is []) return false;
            result = shorter;
            return true;
        }
    }
}
