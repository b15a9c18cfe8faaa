using QVX.Cloud.Shared.Game;

namespace QVX.BackEnd;

/// <summary>The time of a player's copy: it stands still while a request is served, so that every rule reckons with the same moment.</summary>
internal sealed class RequestClock : IServerTimeProvider
{
    public DateTime Now { get; set; }

    public DateTime GetTime() => Now;
}

/// <summary>The machine's time. It never runs backwards here: when the machine's clock is set back, the stopwatch goes on from the latest time.</summary>
internal sealed class SteadyClock(TimeProvider time)
{
    private readonly Lock _lock = new();
    private DateTime _latest = DateTime.MinValue;
    private long _read;

    public DateTime Read()
    {
        lock (_lock)
        {
            var (now, stamp) = (time.GetUtcNow().UtcDateTime, time.GetTimestamp());
            var expected = _latest == DateTime.MinValue ? now : _latest + time.GetElapsedTime(_read, stamp);
            (_latest, _read) = (now > expected ? now : expected, stamp);
            return _latest;
        }
    }
}
