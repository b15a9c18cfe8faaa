namespace Lanternfold.EventTracker;

/// <summary>Accepts events from any thread.</summary>
public static class EventTracker
{
    private static readonly Lock Lock = new();
    private static volatile IEventCollector _collector = new EventCollectorDummy();

    public static EventTrackerInitializer Initializer { get; } = new(UpdateCollector);

    public static Task Track(string evt, IEventAttributes? attributes) => Track(evt, DateTime.UtcNow, attributes);

    public static Task Track(string evt, DateTime time, IEventAttributes? attributes) =>
        _collector.Track(evt, time.ToUniversalTime() - DateTime.UnixEpoch, attributes);

    /// <summary>Sends the collected events.</summary>
    public static Task Flush() => _collector.Flush();

    private static Task UpdateCollector(IEventCollector collector)
    {
        lock (Lock)
        {
            var old = _collector;
            if (old is EventCollectorDummy && collector is EventCollectorDummy) return Task.CompletedTask; // the old one keeps the events that are waiting
            _collector = collector;
            return (old as EventCollectorDummy)?.TrackAll(collector) ?? Task.CompletedTask;
        }
    }
}
