namespace Lanternfold.EventTracker;

/// <summary>Keeps events in memory until there is a collector for them.</summary>
public sealed class EventCollectorDummy : IEventCollector
{
    private readonly Queue<QueueItem> _queue = [];
    private IEventCollector? _successor;

    /// <summary>Fails, but the event waits.</summary>
    public Task Track(string evt, TimeSpan timestamp, IEventAttributes? attributes)
    {
        // An event that comes while the queue is handed over follows it, and is not left behind in it.
        lock (_queue)
        {
            if (_successor is not null) return _successor.Track(evt, timestamp, attributes);
            _queue.Enqueue(new QueueItem(evt, timestamp, attributes));
        }
        return Task.FromException(new EventException.SetupPending());
    }

    public Task Flush() => Task.FromException(new EventException.SetupPending());

    /// <summary>Hands over all events that are waiting, and every later one.</summary>
    public Task TrackAll(IEventCollector collector)
    {
        var tasks = new List<Task>();
        lock (_queue)
        {
            while (_queue.TryDequeue(out var item)) tasks.Add(collector.Track(item.Event, item.Timestamp, item.Attributes));
            _successor = collector;
        }
        return Task.WhenAll(tasks);
    }

    private sealed record QueueItem(string Event, TimeSpan Timestamp, IEventAttributes? Attributes);
}
