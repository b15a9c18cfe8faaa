using QVX.Net;

namespace QVX.Race;

/// <summary>
/// The main loop of a networked race. It runs on the thread pool, counts ticks from a start time on the
/// network clock and catches up on missed ticks. Tests control the clock and run single passes.
/// </summary>
public sealed class TaskMainLoop(TimeProvider? clock = null) : IMainLoop
{
    public const int FixedDeltaTimeMs = 20;
    public const float MillisecondsToSeconds = 0.001f;
    public const int SecondsToMilliseconds = 1000;

    /// <summary>The most ticks that one pass delivers after a stall. The next passes deliver the rest.</summary>
    public const int MaxFixedIterations = 20;

    /// <summary>The longest pause between two passes, so that a server receives messages in time.</summary>
    private const int MaxPauseMs = 5;

    private readonly TimeProvider _clock = clock ?? TimeProvider.System;

    private NetCommon? _net;
    private IUpdateMainLoop? _updater;
    private Task _task = Task.CompletedTask;
    private volatile bool _shouldStop;
    private volatile bool _needSyncTime = true;

    private long? _watchStart;
    private long _elapsedWithOffsetMs;
    private long _elapsedFixedMs;
    private long _offsetMs;

    public long FixedTick { get; private set; }

    public float LastDeltaTimeSec { get; private set; }

    public float TimeSinceStartSec => _elapsedWithOffsetMs * MillisecondsToSeconds;

    public float FixedTimeSinceStartSec => _elapsedFixedMs * MillisecondsToSeconds;

    public DateTime StartTime { get; private set; }

    public float TimeScale { get; set; } = 1;

    /// <summary>The duration of a tick in milliseconds.</summary>
    private long TickMs => TimeScale == 1 ? FixedDeltaTimeMs : (long)(FixedDeltaTimeMs / TimeScale);

    private DateTime Now => _net?.CurrentTime ?? _clock.GetUtcNow().UtcDateTime;

    public void SetStartTime(DateTime serverTime)
    {
        Log.Debug($"SetStartTime: {serverTime:O}.");
        StartTime = serverTime;
        _needSyncTime = true;
    }

    public void Run(NetCommon? net, IUpdateMainLoop updater)
    {
        Prepare(net, updater);
        _task = Task.Run(async () =>
        {
            while (RunOnce()) await Task.Delay(TimeSpan.FromMilliseconds(Pause()), _clock).ConfigureAwait(false);
        });
    }

    public Task Stop()
    {
        _shouldStop = true;
        return _task;
    }

    /// <summary>Does the same as <see cref="Run"/>, but leaves it to the caller to run the passes.</summary>
    public void Prepare(NetCommon? net, IUpdateMainLoop updater)
    {
        _net = net;
        _updater = updater;
        // Not set in the first pass, because a client may have received its start time from the server by then.
        StartTime = Now;
    }

    /// <summary>Runs one pass: delivers all calls that are due. Returns false if the loop has ended.</summary>
    public bool RunOnce()
    {
        if (_shouldStop || _net is { IsRunning: false }) return false;
        if (_watchStart is null)
        {
            if (_net is { TimeWasSync: false }) return true;
            _watchStart = _clock.GetTimestamp();
        }

        long watchMs = _clock.GetElapsedTime(_watchStart.Value).Ticks / TimeSpan.TicksPerMillisecond;
        if (_needSyncTime) SynchronizeClock(watchMs);

        long elapsed = watchMs + _offsetMs;
        if (elapsed - _elapsedWithOffsetMs >= 1) DeliverUpdate(elapsed);
        DeliverTicks(elapsed);
        return true;
    }

    /// <summary>Returns the milliseconds until the next tick is due.</summary>
    private int Pause() => (int)Math.Clamp(_elapsedFixedMs + TickMs + 1 - _elapsedWithOffsetMs, 1, MaxPauseMs);

    private void SynchronizeClock(long watchMs)
    {
        _needSyncTime = false;
        var now = Now;
        _offsetMs = (long)((now - StartTime).TotalMilliseconds - watchMs);
        _elapsedWithOffsetMs = watchMs + _offsetMs;
        FixedTick = _elapsedWithOffsetMs / FixedDeltaTimeMs;
        _elapsedFixedMs = FixedTick * FixedDeltaTimeMs;
        Log.Debug($"Synchronization time, from net: {now:O}, offset: {_offsetMs}, start time: {StartTime:O}, fixed tick: {FixedTick}");
    }

    private void DeliverUpdate(long elapsed)
    {
        LastDeltaTimeSec = (elapsed - _elapsedWithOffsetMs) * MillisecondsToSeconds;
        _elapsedWithOffsetMs = elapsed;
        try
        {
            _updater!.Update(LastDeltaTimeSec, elapsed);
        }
        catch (Exception e)
        {
            Log.Error($"[MainLoop] update: {e}");
        }
    }

    private void DeliverTicks(long elapsed)
    {
        if (!(TimeScale > 0)) return;
        long step = TickMs;
        if (step < 1) return;

        for (int i = 0; i < MaxFixedIterations && _elapsedFixedMs < elapsed - step; i++)
        {
            _elapsedFixedMs += step;
            FixedTick++;
            try
            {
                _updater!.FixedUpdate(FixedTick);
            }
            catch (Exception e)
            {
                Log.Error($"[MainLoop] fixed update: {e}");
            }
        }
    }
}
