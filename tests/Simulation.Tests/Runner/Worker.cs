using System.Diagnostics;
using QVX.Cloud.Shared.Utilities;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>A process that plays one evening: what lies in static places is new each time, and so every evening begins alike.</summary>
internal static class Worker
{
    public const int Steps = 400;

    /// <summary>How the line begins that tells what was broken.</summary>
    public const string Broken = "BROKEN at step ";

    /// <summary>What an evening ends with that has said nothing for so long that it was ended.</summary>
    public const int StoodStill = -1;

    private static readonly TimeSpan SilenceLimit = TimeSpan.FromMinutes(4);

    /// <param name="options">Steps as numbers with commas between them, for those alone; "log" for what the games log.</param>
    public static int Play(int seed, string[] options)
    {
        var only = Array.Find(options, static option => char.IsAsciiDigit(option[0]))?.Split(',').Select(int.Parse).ToHashSet();
        SeedRandom(seed);
        Console.SetError(TextWriter.Null);
        _ = TestContent.Balance;
        Pool.Close();
        var run = new Evening(seed, includesGameLogs: options.Contains("log"));
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => Exit($"{Broken}{run.Step}: No game crashes.\n{crash.ExceptionObject}");
        var failure = run.Play(only is null ? Enumerable.Range(1, Steps) : only.Order());
        if (options.Contains("count"))
            foreach (var (name, count) in run.Town.Calls.Counts) Console.WriteLine($"{Traffic.Mark}{count} {name}");
        Exit(failure);
        return 0;
    }

    /// <summary>Its pool stands still, and would hold up an ordinary end.</summary>
    private static void Exit(string? failure)
    {
        if (failure is not null) Console.WriteLine(failure);
        Console.Out.Flush();
        Environment.Exit(failure is null ? 0 : 1);
    }

    /// <summary>Starts this program once more, with a pool of one thread.</summary>
    /// <param name="cancellation">Kills it.</param>
    /// <returns>What it ended with.</returns>
    public static int Start(string[] arguments, Action<string> onLine, CancellationToken cancellation = default)
    {
        var folder = Directory.CreateTempSubdirectory("evening"); // here lies what players' machines remember
        var start = new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardOutput = true, WorkingDirectory = folder.FullName };
        foreach (var limit in (string[])["Min", "Max"]) start.Environment[$"DOTNET_ThreadPool_Force{limit}WorkerThreads"] = "1";
        start.Environment["DOTNET_PROCESSOR_COUNT"] = "1"; // loops that could run on many threads run on their own
        start.Environment["DOTNET_TieredPGO"] = "0"; // it has no time to learn from itself
        using var process = Process.Start(start)!;
        var hasTimedOut = false;
        using var watchdog = new Timer(_ =>
        {
            hasTimedOut = true;
            process.Kill();
        });
        using var killing = cancellation.Register(process.Kill);
        while (Listen() is { } line) onLine(line);
        process.WaitForExit();
        folder.Delete(recursive: true);
        return hasTimedOut ? StoodStill : process.ExitCode;

        string? Listen()
        {
            watchdog.Change(SilenceLimit, Timeout.InfiniteTimeSpan);
            var line = process.StandardOutput.ReadLine();
            watchdog.Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
            return line;
        }
    }

    private static void SeedRandom(int seed)
    {
        var (random, ids) = (new Random(seed), new Random(~seed));
        Dice.Shared = random;
        Dice.Ids = () =>
        {
            Span<byte> bytes = stackalloc byte[16];
            ids.NextBytes(bytes);
            return new Guid(bytes);
        };
    }
}
