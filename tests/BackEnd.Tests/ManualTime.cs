namespace QVX.Tests;

/// <summary>A clock that only advances when a test says so. Timers run on the test's thread.</summary>
internal sealed class ManualTime(DateTime start) : TimeProvider
{
    /// <summary>Within a longer span, timers run once a minute until its last hour. A back end has one that runs four times a second.</summary>
    private static readonly TimeSpan Long = TimeSpan.FromHours(1);

    private readonly List<Timer> _timers = [];
    private TimeSpan _slept;

    public ManualTime() : this(new DateTime(2026, 1, 7, 18, 0, 0, DateTimeKind.Utc)) { }

    public DateTime Now { get; private set; } = start;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => new(Now);

    public override long GetTimestamp() => (Now - _slept).Ticks;

    /// <summary>Simulates a machine in sleep mode: the wall clock advances, but timestamps do not.</summary>
    public void Sleep(TimeSpan time)
    {
        _slept += time;
        Now += time;
    }

    public void Advance(TimeSpan time)
    {
        var end = Now + time;
        while (FindNext(end) is { } next)
        {
            Now = next.Due > Now ? next.Due.Value : Now;
            next.Run(earliest: end - Now > Long ? Now + TimeSpan.FromMinutes(1) : Now);
        }
        Now = end;
    }

    /// <summary>Stops all timers, as when their process crashes.</summary>
    public void StopTimers()
    {
        lock (_timers) _timers.Clear();
    }

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        lock (_timers) _timers.Add(timer);
        return timer;
    }

    /// <summary>Locked, because other threads also create timers.</summary>
    private Timer? FindNext(DateTime end)
    {
        lock (_timers) return _timers.Where(timer => timer.Due <= end).MinBy(timer => timer.Due);
    }

    private sealed class Timer(ManualTime time, TimerCallback callback, object? state) : ITimer
    {
        private TimeSpan _period;

        public DateTime? Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            Due = dueTime < TimeSpan.Zero ? null : time.Now + dueTime;
            _period = period;
            return true;
        }

        /// <param name="earliest">When it may run again. After a sleep, it runs once instead of once for each missed period.</param>
        public void Run(DateTime earliest)
        {
            Due = _period > TimeSpan.Zero ? (Due + _period > earliest ? Due : earliest) + _period : null;
            callback(state);
        }

        public void Dispose()
        {
            lock (time._timers) time._timers.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
