using QVX.Cloud.Shared.Game;

namespace QVX.BackEnd;

/// <summary>The time of a player's copy: it stands still while a request is served, so that every rule reckons with the same moment.</summary>
internal sealed class RequestClock : IServerTimeProvider
{
    public DateTime Now { get; set; }

    public DateTime GetTime() => Now;
}

/// <summary>The machine's time, which never runs backwards here.</summary>
internal sealed class SteadyClock(TimeProvider time)
{
    private long _latest;

    public DateTime Read()
    {
        var now = time.GetUtcNow().UtcTicks;
        var latest = Interlocked.Read(ref _latest);
        while (now > latest)
        {
            var seen = Interlocked.CompareExchange(ref _latest, now, latest);
            if (seen == latest) return new DateTime(now, DateTimeKind.Utc);
            latest = seen;
        }
        return new DateTime(latest, DateTimeKind.Utc);
    }
}
