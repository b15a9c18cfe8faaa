namespace QVX.Tests;

/// <summary>A clock that is advanced by the test.</summary>
public sealed class ManualTime : TimeProvider
{
    private DateTimeOffset _now = new(2030, 5, 4, 12, 0, 0, TimeSpan.Zero);
    private TimeSpan _correction;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => _now + _correction;

    public override long GetTimestamp() => _now.Ticks;

    public void Advance(double milliseconds) => _now += TimeSpan.FromMilliseconds(milliseconds);

    /// <summary>Sets the date and time, as a user or a time server would. Timestamps are not affected.</summary>
    public void SetClock(TimeSpan difference) => _correction += difference;
}
