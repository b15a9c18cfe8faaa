using System.Diagnostics;
using QVX.UI;

namespace QVX.Tests;

/// <summary>
/// How long a test waits for what should come: two minutes, and nearly three of the game's own time. On a machine that does ten other
/// things threads come late, and frames take long; only a game that hangs uses up both.
/// </summary>
internal sealed class Patience
{
    private const int LongestFrames = 10_000;
    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(2);

    private readonly long _begun = Stopwatch.GetTimestamp();
    private int _frames;

    /// <summary>To be asked once a frame.</summary>
    public bool IsOver() => ++_frames > LongestFrames && Stopwatch.GetElapsedTime(_begun) > Longest;

    /// <param name="step">One frame of the game.</param>
    /// <param name="errors">What it has logged.</param>
    public static void Until(Func<bool> condition, Action step, params IEnumerable<string> errors)
    {
        for (var patience = new Patience(); !condition(); Thread.Yield())
        {
            if (patience.IsOver()) Assert.Fail($"It did not come to that. Screens: {string.Join(", ", Screens.Stack)}\n{string.Join('\n', errors)}");
            step();
        }
    }
}
