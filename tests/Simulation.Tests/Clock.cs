namespace QVX.Simulation;

/// <summary>The simulated world's only clock. Timestamps and timers are monotonic, as on any machine; wall-clock time can be set to any value.</summary>
internal sealed class Clock(DateTime start) : TimeProvider
{
    private readonly PriorityQueue<Timer, (TimeSpan Due, long Order)> _timers = new();
    private TimeSpan _elapsed;
    private DateTime _wallClock = start;
    private DateTime _earliest = start, _latest;
    private long _order;

    public DateTime Now => _wallClock + _elapsed;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override DateTimeOffset GetUtcNow() => new(Now, TimeSpan.Zero);
    public override long GetTimestamp() => _elapsed.Ticks;

    public void Put(TimeSpan offset)
    {
        _latest = Later(_latest, Now);
        _wallClock += offset;
        _earliest = Now < _earliest ? Now : _earliest;
    }

    /// <summary>Returns the earliest and the latest wall-clock time since the previous call.</summary>
    public (DateTime, DateTime) TakeRange()
    {
        var range = (_earliest, Later(_latest, Now));
        (_earliest, _latest) = (Now, Now);
        return range;
    }

    private static DateTime Later(DateTime first, DateTime second) => first > second ? first : second;

    /// <summary>Runs due timers in order, each at its own time.</summary>
    public void Advance(TimeSpan time)
    {
        var end = _elapsed + time;
        while (_timers.TryPeek(out var timer, out var next) && next.Due <= end)
        {
            _timers.Dequeue();
            if (timer.Due != next.Due) continue; // it was changed or stopped
            _elapsed = next.Due > _elapsed ? next.Due : _elapsed;
            timer.Run();
        }
        _elapsed = end;
    }

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, () => callback(state));
        timer.Change(dueTime, period);
        return timer;
    }

    private sealed class Timer(Clock clock, Action callback) : ITimer
    {
        private TimeSpan _period;

        /// <summary>Null while the timer is stopped.</summary>
        public TimeSpan? Due { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            _period = period;
            Set(dueTime < TimeSpan.Zero ? null : clock._elapsed + dueTime);
            return true;
        }

        public void Run()
        {
            Set(_period > TimeSpan.Zero ? Due + _period : null);
            callback();
        }

        public void Dispose() => Due = null;

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }

        private void Set(TimeSpan? due)
        {
            Due = due;
            if (due is { } time) clock._timers.Enqueue(this, (time, clock._order++));
        }
    }
}

/// <summary>The clock as one process sees it. When the process ends, so do its timers.</summary>
internal sealed class ProcessClock(Clock clock) : TimeProvider
{
    private bool _isStopped;

    /// <summary>How far this machine's wall clock is ahead.</summary>
    public TimeSpan Offset { get; set; }

    public override long TimestampFrequency => clock.TimestampFrequency;
    public override DateTimeOffset GetUtcNow() => clock.GetUtcNow() + Offset;
    public override long GetTimestamp() => clock.GetTimestamp();

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) => clock.CreateTimer(callbackState =>
    {
        if (!_isStopped) callback(callbackState);
    }, state, dueTime, period);

    public void End() => _isStopped = true;
}
