using QVX.Net;

namespace QVX.Race;

/// <summary>Drives a race: calls its updater once a pass, and once for every fixed tick of 20 ms.</summary>
public interface IMainLoop
{
    /// <summary>The last fixed tick delivered; 0 before the first.</summary>
    long FixedTick { get; }

    /// <summary>Seconds between the last two passes.</summary>
    float LastDeltaTimeSec { get; }

    float TimeSinceStartSec { get; }

    /// <summary>Seconds covered by the ticks delivered so far.</summary>
    float FixedTimeSinceStartSec { get; }

    DateTime StartTime { get; }

    /// <summary>Speed of the fixed ticks; 1 is real time.</summary>
    float TimeScale { get; set; }

    /// <summary>Sets the time from which ticks are counted. It takes effect in the next pass; ticks that this skips are never delivered.</summary>
    void SetStartTime(DateTime serverTime);

    /// <param name="net">The transport that provides the clock. The loop ends when it stops. Null for a race without a network.</param>
    void Run(NetCommon? net, IUpdateMainLoop updater);

    /// <summary>Stops the loop. The task completes when it has ended.</summary>
    Task Stop();
}

/// <summary>Receives the calls of an <see cref="IMainLoop"/>, which never overlap.</summary>
public interface IUpdateMainLoop
{
    void Update(float deltaTime, long elapsedMilliseconds);

    void FixedUpdate(long tick);
}
