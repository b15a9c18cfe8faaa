namespace Lanternfold.EventTracker;

/// <summary>Takes events, and sends them when it is told to.</summary>
public interface IEventCollector
{
    Task Track(string evt, TimeSpan timestamp, IEventAttributes? attributes);
    Task Flush();
}

/// <summary>Keeps events until they are sent.</summary>
public interface IEventBuffer
{
    void Stash(IEvent evt);

    /// <summary>Hands out a batch, or none while it is not known what became of the one before.</summary>
    IReadOnlyList<IEvent> Flush();

    /// <summary>The batch that was handed out has arrived.</summary>
    void Clear();

    /// <summary>It has not: it comes again.</summary>
    void Return();
}

public interface IEventRemote
{
    /// <summary>Succeeds when all have arrived.</summary>
    Task Submit(IEnumerable<IEvent> events);
}

/// <summary>Adds what is true of all events to those of one.</summary>
public interface IEventAttributesProvider
{
    IEventAttributes GetAttributes(IEventAttributes? extension);
}
