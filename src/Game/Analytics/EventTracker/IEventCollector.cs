namespace Lanternfold.EventTracker;

/// <summary>Collects events, and sends them on request.</summary>
public interface IEventCollector
{
    Task Track(string evt, TimeSpan timestamp, IEventAttributes? attributes);
    Task Flush();
}

/// <summary>Keeps events until they are sent.</summary>
public interface IEventBuffer
{
    void Stash(IEvent evt);

    /// <summary>Returns the next batch; empty while it is unknown whether the last one has arrived.</summary>
    IReadOnlyList<IEvent> Flush();

    /// <summary>Deletes the last batch, because it has arrived.</summary>
    void Clear();

    /// <summary>Keeps the last batch to be sent again, because it has not arrived.</summary>
    void Return();
}

public interface IEventRemote
{
    /// <summary>Succeeds when all have arrived.</summary>
    Task Submit(IEnumerable<IEvent> events);
}

/// <summary>Adds the attributes that all events have to those of a single one.</summary>
public interface IEventAttributesProvider
{
    IEventAttributes GetAttributes(IEventAttributes? extension);
}
