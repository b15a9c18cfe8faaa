using System.Diagnostics;
using QVX.Cloud.Shared.Utilities;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>A process for a single run. Static state is new in each, so every run begins alike.</summary>
internal static class Worker
{
    public const int Steps = 400;

    /// <summary>Begins the line of output that names a violated invariant.</summary>
    public const string Broken = "BROKEN at step ";

    /// <summary>The result for a run that was killed because it printed nothing for too long.</summary>
    public const int TimedOut = -1;

    private static readonly TimeSpan SilenceLimit = TimeSpan.FromMinutes(4);

    /// <param name="options">
    /// Numbers of steps, separated by commas, to run only those; "log" to include what the games log; "count" to print what was
    /// covered.
    /// </param>
    public static int Play(int seed, string[] options)
    {
        var only = Array.Find(options, static option => char.IsAsciiDigit(option[0]))?.Split(',').Select(int.Parse).ToHashSet();
        SeedRandom(seed);
        Console.SetError(TextWriter.Null);
        _ = TestContent.Balance;
        DeterministicThreadPool.Close();
        var run = new SimulationRun(seed, includesGameLogs: options.Contains("log"));
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => Exit($"{Broken}{run.Step}: No game crashes.\n{crash.ExceptionObject}");
        var failure = run.Play(only is null ? Enumerable.Range(1, Steps) : only.Order());
        if (options.Contains("count"))
            foreach (var (name, count) in run.World.Calls.Counts) Console.WriteLine($"{Coverage.Mark}{count} {name}");
        Exit(failure);
        return 0;
    }

    /// <summary>Exits at once: the blocked thread pool would hold up a normal end.</summary>
    private static void Exit(string? failure)
    {
        if (failure is not null) Console.WriteLine(failure);
        Console.Out.Flush();
        Environment.Exit(failure is null ? 0 : 1);
    }

    /// <summary>Starts this program again, with one thread in its pool, and waits for its end.</summary>
    /// <param name="cancellation">Kills the process.</param>
    /// <returns>The exit code, or <see cref="TimedOut"/>.</returns>
    public static int Start(string[] arguments, Action<string> onLine, CancellationToken cancellation = default)
    {
        var folder = Directory.CreateTempSubdirectory("simulation"); // contains what the players' devices store
        var start = new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardOutput = true, WorkingDirectory = folder.FullName };
        foreach (var limit in (string[])["Min", "Max"]) start.Environment[$"DOTNET_ThreadPool_Force{limit}WorkerThreads"] = "1";
        start.Environment["DOTNET_PROCESSOR_COUNT"] = "1"; // parallel loops run on the calling thread
        start.Environment["DOTNET_TieredPGO"] = "0"; // the process is too short to profit from it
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
        return hasTimedOut ? TimedOut : process.ExitCode;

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
        RandomSource.Shared = random;
        RandomSource.CreateGuid = () =>
        {
            Span<byte> bytes = stackalloc byte[16];
            ids.NextBytes(bytes);
            return new Guid(bytes);
        };
    }
}
