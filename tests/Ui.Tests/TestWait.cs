using System.Diagnostics;
using QVX.UI;

namespace QVX.Tests;

/// <summary>
/// Limits how long a test waits: for two minutes, and for nearly three in game time. On a busy machine, threads are delayed and frames
/// take long; only a game that hangs exceeds both limits.
/// </summary>
internal sealed class TestWait
{
    private const int LongestFrames = 10_000;
    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(2);

    private readonly long _begun = Stopwatch.GetTimestamp();
    private int _frames;

    /// <summary>Must be called once per frame.</summary>
    public bool IsOver() => ++_frames > LongestFrames && Stopwatch.GetElapsedTime(_begun) > Longest;

    /// <param name="step">Runs one frame of the game.</param>
    /// <param name="errors">The errors logged by the game.</param>
    public static void Until(Func<bool> condition, Action step, params IEnumerable<string> errors)
    {
        for (var patience = new TestWait(); !condition(); Thread.Yield())
        {
            if (patience.IsOver()) Assert.Fail($"Timed out. Screens: {string.Join(", ", Screens.Stack)}\n{string.Join('\n', errors)}");
            step();
        }
    }
}
