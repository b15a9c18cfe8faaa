using QVX.Cloud.Shared.Game;

namespace QVX.BackEnd;

/// <summary>The clock of a player's state. Frozen during a request, so that all rules use the same time.</summary>
internal sealed class RequestClock : IServerTimeProvider
{
    public DateTime Now { get; set; }

    public DateTime GetTime() => Now;
}

/// <summary>The machine's time, but never running backwards: when its clock is set back, a stopwatch continues from the latest time.</summary>
internal sealed class MonotonicClock(TimeProvider time)
{
    private readonly Lock _lock = new();
    private DateTime _latest = DateTime.MinValue;
    private long _readAt;

    public DateTime Read()
    {
        lock (_lock)
        {
            var (now, stamp) = (time.GetUtcNow().UtcDateTime, time.GetTimestamp());
            var expected = _latest == DateTime.MinValue ? now : _latest + time.GetElapsedTime(_readAt, stamp);
            (_latest, _readAt) = (now > expected ? now : expected, stamp);
            return _latest;
        }
    }
}
