namespace QVX.Evenings;

/// <summary>New seeds on all cores. Of each evening that breaks a promise, it tells the shortest part that still does.</summary>
internal static class Chance
{
    private const int EveningsBetweenReports = 50;

    private static readonly Lock Telling = new();
    private static readonly Traffic Calls = new();
    private static int _evenings, _faults;

    public static async Task<int> PlayForEver()
    {
        // No machine plays four evenings a second: the next run begins behind this one.
        var seed = (int)((DateTime.UtcNow - new DateTime(2026, 1, 1)).TotalSeconds * 4);
        Console.WriteLine($"New evenings from seed {seed} on, until somebody stops it. Each that breaks a promise is told.");
        await Task.WhenAll(Enumerable.Range(0, Environment.ProcessorCount).Select(_ => Task.Factory.StartNew(() =>
        {
            while (true) Play(Interlocked.Increment(ref seed));
        }, TaskCreationOptions.LongRunning)));
        return 0;
    }

    private static void Play(int seed)
    {
        var evening = Hear(seed, null);
        var told = evening.Promise is null ? null : Shorten(seed, evening);
        lock (Telling)
        {
            foreach (var line in evening.Calls) Calls.Add(line);
            if (told is not null)
            {
                _faults++;
                Console.WriteLine($"\n### ./chance {seed} {string.Join(',', told.Steps)}\n{string.Join('\n', told.Diary)}\n{(told.HasWords ? "" : told.Promise)}\n");
            }
            if (++_evenings % EveningsBetweenReports == 0) Report();
        }
    }

    private static void Report()
    {
        Console.WriteLine($"--- {DateTime.Now:HH:mm}: {_evenings} evenings, {_faults} broke a promise, {Calls.Counts.Values.Sum()} calls and commands");
        string[] missing = [.. Traffic.Possible.Except(Calls.Counts.Keys).Select(static name => name.Split('.')[^1]).Order()];
        if (missing is not []) Console.WriteLine($"    Nobody has sent: {string.Join(", ", missing)}");
    }

    /// <summary>Leaves out whatever the same promise is broken without. Most often the last steps alone do it, and they are played in no time.</summary>
    private static Told Shorten(int seed, Told evening)
    {
        if (!evening.HasWords) return evening; // each try would take as long
        for (var count = 1; count < evening.Steps.Length; count *= 2)
            if (Try(evening.Steps[^count..])) break;
        for (var length = evening.Steps.Length / 2; length > 0; length /= 2)
            for (var end = evening.Steps.Length; end > 0; end -= length)
                Try([.. evening.Steps[..Math.Max(end - length, 0)], .. evening.Steps[Math.Min(end, evening.Steps.Length)..]]);
        return evening;

        bool Try(int[] steps)
        {
            if (steps is [] || steps.Length >= evening.Steps.Length || Hear(seed, steps) is var shorter && shorter.Promise != evening.Promise) return false;
            evening = shorter;
            return true;
        }
    }

    private static Told Hear(int seed, int[]? steps)
    {
        var (diary, calls) = (new List<string>(), new List<string>());
        string[] options = steps is null ? ["count"] : [string.Join(',', steps)];
        var code = Worker.Start(["play", $"{seed}", .. options], line => (line.StartsWith(Traffic.Mark, StringComparison.Ordinal) ? calls : diary).Add(line));
        if (code == 0) return new(null, [], diary, calls);
        var broken = diary.FindLastIndex(static line => line.StartsWith(Worker.Broken, StringComparison.Ordinal));
        if (broken < 0) return new($"It {(code == Worker.StoodStill ? "stands still" : $"ends with {code}, without a word")}.", [], diary.TakeLast(30).ToList(), calls);
        var (at, promise) = diary[broken][Worker.Broken.Length..].Split(": ", 2) switch { var parts => (int.Parse(parts[0]), parts[1]) };
        return new(promise, [.. (steps ?? Enumerable.Range(1, at)).Where(step => step <= at)], diary, calls);
    }

    /// <param name="Promise">That was broken; null for none.</param>
    private sealed record Told(string? Promise, int[] Steps, List<string> Diary, List<string> Calls)
    {
        /// <summary>It has come to a broken promise, and has said so.</summary>
        public bool HasWords => Steps is not [];
    }
}
