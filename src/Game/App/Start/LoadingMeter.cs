using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace QVX;

/// <summary>How long the steps of a start take. Development builds write it into the log.</summary>
internal static class LoadingMeter
{
    private static readonly Lock Lock = new();
    private static readonly Stopwatch InnerTimer = Stopwatch.StartNew();
    private static readonly Dictionary<string, Stopwatch> Timers = [];
    private static readonly Dictionary<string, DateTime> FinishTime = [];

    /// <summary>Starts a watch; does nothing if it is already running.</summary>
    public static void StartWatch(string name)
    {
        lock (Lock) Timers.TryAdd(name, Stopwatch.StartNew());
    }

    /// <summary>Does nothing for one that was never started.</summary>
    public static void StopWatch(string name)
    {
        lock (Lock)
        {
            if (!Timers.TryGetValue(name, out var timer)) return;
            timer.Stop();
            FinishTime[name] = DateTime.Now;
        }
    }

    public static async Task WatchAwait(string name, Task task)
    {
        StartWatch(name);
        try { await task; }
        finally { StopWatch(name); }
    }

    public static string GetReport()
    {
        lock (Lock)
        {
            var report = new StringBuilder("Loading report:\n");
            foreach (var (name, time) in FinishTime.OrderBy(static entry => entry.Value))
                report.Append(CultureInfo.InvariantCulture, $"\t[{time:HH:mm:ss.fff}] {name}: {Timers[name].ElapsedMilliseconds} ms\n");
            return report.Append(CultureInfo.InvariantCulture, $"Total time for report: {InnerTimer.ElapsedMilliseconds} ms").ToString();
        }
    }
}
