using System.Diagnostics;

namespace QVX.Tests;

/// <summary>A clock that runs ten times as fast after <see cref="Hurry"/>: when all players have connected, or immediately if none will.</summary>
internal sealed class FastTime : TimeProvider
{
    private const int Speed = 10;
    private readonly DateTimeOffset _start = DateTimeOffset.UtcNow;
    private readonly long _first = Stopwatch.GetTimestamp();
    private long _hurrySince = long.MaxValue;

    public FastTime Hurry()
    {
        Interlocked.CompareExchange(ref _hurrySince, Stopwatch.GetTimestamp(), long.MaxValue);
        return this;
    }

    public override long GetTimestamp()
    {
        var now = Stopwatch.GetTimestamp();
        return now + Math.Max(0, now - Volatile.Read(ref _hurrySince)) * (Speed - 1);
    }

    public override DateTimeOffset GetUtcNow() => _start + GetElapsedTime(_first);
}
