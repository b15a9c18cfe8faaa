using System.Diagnostics;

namespace QVX.Tests;

/// <summary>
/// How long a test waits for what should come. Only a game that hangs uses it up, so it is far longer than anything takes on a
/// machine that does ten other things.
/// </summary>
internal static class Patience
{
    private static readonly TimeSpan Longest = TimeSpan.FromMinutes(2);

    /// <param name="begun">A timestamp of <see cref="Stopwatch"/>.</param>
    public static bool IsOver(long begun) => Stopwatch.GetElapsedTime(begun) > Longest;
}
