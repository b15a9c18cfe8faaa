namespace QVX.Evenings;

/// <summary>New seeds on all cores. Of each evening that breaks a promise, it tells the shortest part that still does.</summary>
internal static class Chance
{
    private static readonly Lock Telling = new();
    private static int _evenings, _faults;

    public static async Task<int> PlayForEver()
    {
        var seed = Environment.TickCount & 0xffffff;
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
        if (evening.Promise is not null) Tell(seed, Shorten(seed, evening));
        var count = Interlocked.Increment(ref _evenings);
        if (count % 50 == 0) lock (Telling) Console.WriteLine($"--- {DateTime.Now:HH:mm}: {count} evenings, {_faults} broke a promise");
    }

    private static void Tell(int seed, Told evening)
    {
        Interlocked.Increment(ref _faults);
        lock (Telling) Console.WriteLine($"\n### ./chance {seed} {string.Join(',', evening.Steps)}\n{string.Join('\n', evening.Diary)}\n");
    }

    /// <summary>Leaves out ever smaller pieces, as long as the same promise is broken without them.</summary>
    private static Told Shorten(int seed, Told evening)
    {
        for (var length = evening.Steps.Length / 2; length > 0; length /= 2)
            for (var start = evening.Steps.Length - length; start > -length; start -= length)
            {
                var from = Math.Max(start, 0);
                int[] fewer = [.. evening.Steps[..from], .. evening.Steps[Math.Min(start + length, evening.Steps.Length)..]];
                if (fewer is not [] && Hear(seed, fewer) is var shorter && shorter.Promise == evening.Promise) evening = shorter;
            }
        return evening;
    }

    private static Told Hear(int seed, int[]? steps)
    {
        var diary = new List<string>();
        var code = Worker.Start(steps is null ? ["play", $"{seed}"] : ["play", $"{seed}", string.Join(',', steps)], diary.Add);
        if (code == 0) return new(null, [], diary);
        var broken = diary.FindLastIndex(static line => line.StartsWith(Worker.Broken, StringComparison.Ordinal));
        if (broken < 0) return new("It ends without a word.", steps ?? [.. Enumerable.Range(1, Worker.Steps)], diary);
        var (at, promise) = diary[broken][Worker.Broken.Length..].Split(": ", 2) switch { var parts => (int.Parse(parts[0]), parts[1]) };
        return new(promise, [.. (steps ?? Enumerable.Range(1, at)).Where(step => step <= at)], diary);
    }

    /// <param name="Promise">That was broken; null for none.</param>
    private sealed record Told(string? Promise, int[] Steps, List<string> Diary);
}
