/*
 * Polls a condition about every millisecond without blocking a thread, and fails the test once two
 * minutes have passed.
 */
using System.Diagnostics;

namespace QVX.Tests;

/// <summary>Waits for other threads and sockets.</summary>
internal static class Waiting
{
    public static async Task Until(Func<bool> condition)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); await Task.Delay(1))
            Assert.True(watch.Elapsed < TimeSpan.FromMinutes(2), "Timed out after two minutes");
    }
}
