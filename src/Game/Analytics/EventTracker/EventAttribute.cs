namespace Lanternfold.EventTracker;

public sealed class EventAttribute : IEventAttribute
{
    public EventAttribute(string name, object? value) => (Name, Value) = (name, new ScalarEventValue(value));
    public EventAttribute(string name, IEventAttributes value) => (Name, Value) = (name, new NestedEventValue(value));

    public string Name { get; }
    public IEventValue Value { get; }
}

public sealed class ScalarEventValue(object? value) : IEventValue
{
    private readonly object? _value = value;

    public bool TryGetScalar(out object? value)
    {
        value = _value;
        return true;
    }

    public bool TryGetAttributes(out IEventAttributes? value)
    {
        value = null;
        return false;
    }
}

public sealed class NestedEventValue(IEventAttributes value) : IEventValue
{
    private readonly IEventAttributes _value = value;

    public bool TryGetScalar(out object? value)
    {
        value = null;
        return false;
    }

    public bool TryGetAttributes(out IEventAttributes? value)
    {
        value = _value;
        return true;
    }
}
