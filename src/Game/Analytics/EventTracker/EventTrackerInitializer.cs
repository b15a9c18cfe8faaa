namespace Lanternfold.EventTracker;

/// <summary>Configures the tracker: the attributes that all events have, and where events are sent.</summary>
/// <param name="setup">Installs a collector.</param>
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

    public EventTrackerInitializer InstallContext(IEventAttributes? attributes) => Configure(() => _mainAttributes = attributes);

    /// <summary>The provider is called for each event, on the thread that tracks it.</summary>
    public EventTrackerInitializer InstallContext(Func<IEventAttributes?>? provider) => Configure(() => _mainProvider = provider);

    /// <summary>Adds a group of attributes, whose names begin with its key.</summary>
    public EventTrackerInitializer InstallContext(string key, IEventAttributes? attributes) => Configure(() => _attributes[key] = attributes ?? NoAttributes);

    /// <inheritdoc cref="InstallContext(string, IEventAttributes?)"/>
    public EventTrackerInitializer InstallContext(string key, Func<IEventAttributes?>? provider) => Configure(() => _providers[key] = provider ?? (static () => null));

    /// <summary>The scheduler must keep the order of its tasks.</summary>
    public EventTrackerInitializer InstallScheduler(TaskScheduler scheduler) => Configure(() => _taskScheduler = scheduler);

    public EventTrackerInitializer InstallBuffer(IEventBuffer? buffer) => Configure(() => _eventBuffer = buffer);
    public EventTrackerInitializer InstallRemote(IEventRemote? remote) => Configure(() => _eventRemote = remote);

    /// <summary>Starts writing events. Completes when those that were waiting are written.</summary>
    public Task Init() =>
        setup(new EventCollector(_eventBuffer ?? new DummyBuffer(), _eventRemote ?? new DummyRemote(), this, _taskScheduler ?? TaskScheduler.Default));

    /// <summary>Lets events wait for the next <see cref="Init"/>.</summary>
    public Task Reset()
    {
        Configure(() =>
        {
            _providers.Clear();
            _attributes.Clear();
            (_mainProvider, _mainAttributes, _eventBuffer, _eventRemote, _taskScheduler) = (null, null, null, null, null);
        });
        return setup(new EventCollectorDummy());
    }

    /// <summary>Common attributes come first, so that the event's own take precedence.</summary>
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

    private EventTrackerInitializer Configure(Action change)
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
