using System.Diagnostics;
using System.Runtime.InteropServices;

namespace QVX.Evenings;

/// <summary>New evenings on all cores, until somebody stops it. Of each new kind of fault, it tells the shortest part that still shows it.</summary>
internal sealed class Chance
{
    private static readonly TimeSpan BetweenReports = TimeSpan.FromMinutes(1);

    private readonly CancellationTokenSource _end = new();
    private readonly Traffic _calls = new();

    /// <summary>How often each kind has come.</summary>
    private readonly Dictionary<string, int> _faults = [];

    private int _seed, _evenings, _steps;
    private long _reported = Stopwatch.GetTimestamp();

    /// <summary>No machine plays four evenings a second: the next run begins behind this one.</summary>
    private Chance() => _seed = (int)((DateTime.UtcNow - new DateTime(2026, 1, 1)).TotalSeconds * 4);

    public static int PlayUntilStopped()
    {
        var chance = new Chance();
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, chance.Stop);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, chance.Stop);
        Console.WriteLine($"New evenings from seed {chance._seed + 1} on, until Ctrl-C. ./chance SEED STEPS plays one again.");

        var players = Enumerable.Range(0, Environment.ProcessorCount).Select(_ => new Thread(chance.Play)).ToArray();
        foreach (var player in players) player.Start();
        foreach (var player in players) player.Join();
        chance.Report();
        return chance._faults.Count == 0 ? 0 : 1;
    }

    private void Stop(PosixSignalContext signal)
    {
        signal.Cancel = true; // what was found is still told
        _end.Cancel();
    }

    private void Play()
    {
        while (true)
        {
            var evening = Told.Hear(Interlocked.Increment(ref _seed), end: _end.Token);
            if (_end.IsCancellationRequested) return;
            if (Count(evening)) Tell(Shorten(evening));
        }
    }

    /// <returns>Whether it has a fault of a new kind.</returns>
    private bool Count(Told evening)
    {
        lock (_faults)
        {
            _evenings++;
            _steps += evening.Steps.Length;
            foreach (var line in evening.Calls) _calls.Add(line);
            var times = 0;
            if (evening.Fault is not null)
            {
                times = _faults[evening.Kind] = _faults.GetValueOrDefault(evening.Kind) + 1;
                Console.WriteLine($"... {(times > 1 ? $"{times} times" : "A new one, which is shortened now")}: {evening.Fault} ./chance {evening.Seed}");
            }
            if (Stopwatch.GetElapsedTime(_reported) > BetweenReports) Report();
            return times == 1;
        }
    }

    private void Report()
    {
        _reported = Stopwatch.GetTimestamp();
        Console.WriteLine($"--- {DateTime.Now:HH:mm}: {_evenings} evenings, {_steps} steps, {_faults.Values.Sum()} faults of {_faults.Count} kinds");
        if (_calls.FindMissing(Traffic.Calls.Concat(Traffic.Pages)) is { Length: > 0 } missing) Console.WriteLine($"    Never came: {string.Join(", ", missing)}");
    }

    private static void Tell(Told evening) => Console.WriteLine(
        $"\n### ./chance {evening.Seed} {string.Join(',', evening.Steps)}\n{string.Join('\n', evening.Diary.TakeLast(60))}\n{(evening.Steps is [] ? evening.Fault + "\n" : "")}");

    /// <summary>Leaves out whatever the fault comes without. Most often the last steps alone show it, and they are played in no time.</summary>
    private Told Shorten(Told evening)
    {
        if (evening.Steps is []) return evening; // each try could take as long
        for (var count = 1; count < evening.Steps.Length; count *= 2)
            if (Try(evening.Steps[^count..])) break;
        for (var length = evening.Steps.Length / 2; length > 0; length /= 2)
            for (var end = evening.Steps.Length; end > 0; end -= length)
                Try([.. evening.Steps[..Math.Max(end - length, 0)], .. evening.Steps[Math.Min(end, evening.Steps.Length)..]]);
        return evening;

        bool Try(int[] steps)
        {
            if (steps is [] || steps.Length >= evening.Steps.Length || _end.IsCancellationRequested) return false;
            var shorter = Told.Hear(evening.Seed, steps, _end.Token);
            if (shorter.Fault != evening.Fault || shorter.Steps is []) return false;
            evening = shorter;
            return true;
        }
    }
}
