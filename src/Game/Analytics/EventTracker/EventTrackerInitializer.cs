namespace Lanternfold.EventTracker;

/// <summary>Sets the tracker up: what is true of all events, and where they go.</summary>
/// <param name="setup">Puts a collector in its place.</param>
public sealed class EventTrackerInitializer(Func<IEventCollector, Task> setup) : IEventAttributesProvider
{
    private static readonly EventAttributes NoAttributes = [];

    private readonly OrderedDictionary<string, Func<IEventAttributes?>> _providers = [];
    private readonly OrderedDictionary<string, IEventAttributes> _attributes = [];
    private readonly Lock _lock = new();
    private Func<IEventAttributes?>? _mainProvider;
    private IEventAttributes? _mainAttributes;
    private IEventBuffer? _eventBuffer;
    private IEventRemote? _eventRemote;
    private TaskScheduler? _taskScheduler;

    public EventTrackerInitializer InstallContext(IEventAttributes? attributes) => Do(() => _mainAttributes = attributes);

    /// <summary>Is asked for each event, on the thread that tells it.</summary>
    public EventTrackerInitializer InstallContext(Func<IEventAttributes?>? provider) => Do(() => _mainProvider = provider);

    /// <summary>As a group: its name stands before the names of its attributes.</summary>
    public EventTrackerInitializer InstallContext(string key, IEventAttributes? attributes) => Do(() => _attributes[key] = attributes ?? NoAttributes);

    /// <inheritdoc cref="InstallContext(string, IEventAttributes?)"/>
    public EventTrackerInitializer InstallContext(string key, Func<IEventAttributes?>? provider) => Do(() => _providers[key] = provider ?? (static () => null));

    /// <summary>It must keep the order of events.</summary>
    public EventTrackerInitializer InstallScheduler(TaskScheduler scheduler) => Do(() => _taskScheduler = scheduler);

    public EventTrackerInitializer InstallBuffer(IEventBuffer? buffer) => Do(() => _eventBuffer = buffer);
    public EventTrackerInitializer InstallRemote(IEventRemote? remote) => Do(() => _eventRemote = remote);

    /// <summary>From now on events are written. Completes when those are that came before.</summary>
    public Task Init() =>
        setup(new EventCollector(_eventBuffer ?? new DummyBuffer(), _eventRemote ?? new DummyRemote(), this, _taskScheduler ?? TaskScheduler.Default));

    /// <summary>From now on events wait for the next <see cref="Init"/>.</summary>
    public Task Reset()
    {
        Do(() =>
        {
            _providers.Clear();
            _attributes.Clear();
            (_mainProvider, _mainAttributes, _eventBuffer, _eventRemote, _taskScheduler) = (null, null, null, null, null);
        });
        return setup(new EventCollectorDummy());
    }

    /// <summary>What is true of all comes first, so that the event's own word is the last.</summary>
    public IEventAttributes GetAttributes(IEventAttributes? extension)
    {
        IEventAttributes? main;
        Func<IEventAttributes?>? provider;
        KeyValuePair<string, IEventAttributes>[] groups;
        KeyValuePair<string, Func<IEventAttributes?>>[] providers;
        lock (_lock) (main, provider, groups, providers) = (_mainAttributes, _mainProvider, [.. _attributes], [.. _providers]);

        var merged = new MergedAttributes();
        merged.Add(main);
        merged.Add(provider?.Invoke());
        foreach (var (key, attributes) in groups) merged.Add(new EventAttribute(key, attributes));
        foreach (var (key, ask) in providers) merged.Add(new EventAttribute(key, ask() ?? NoAttributes));
        merged.Add(extension);
        return merged;
    }

    private EventTrackerInitializer Do(Action change)
    {
        lock (_lock) change();
        return this;
    }

    private sealed class DummyBuffer : IEventBuffer
    {
        public void Stash(IEvent evt) => throw new EventException.BufferNotConfigured();
        public IReadOnlyList<IEvent> Flush() => throw new EventException.BufferNotConfigured();
        public void Clear() => throw new EventException.BufferNotConfigured();
        public void Return() => throw new EventException.BufferNotConfigured();
    }

    private sealed class DummyRemote : IEventRemote
    {
        public Task Submit(IEnumerable<IEvent> events) => Task.FromException(new EventException.RemoteNotConfigured());
    }
}
