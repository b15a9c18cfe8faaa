namespace Lanternfold.EventTracker;

/// <summary>One value, or a set of attributes.</summary>
public interface IEventValue
{
    bool TryGetScalar(out object? value);
    bool TryGetAttributes(out IEventAttributes? value);
}

public interface IEventAttribute
{
    string Name { get; }
    IEventValue Value { get; }
}

/// <summary>Attributes in order. Of two with the same name, the later one counts.</summary>
public interface IEventAttributes : IEnumerable<IEventAttribute>
{
    IEnumerable<IEventAttribute> Value { get; }
}

/// <summary>Something that has happened, ready to be sent.</summary>
public interface IEvent
{
    string? Name { get; }

    /// <summary>Time since the beginning of 1970, in UTC.</summary>
    TimeSpan Timestamp { get; }

    /// <summary>Text, numbers, flags, and maps of text or whole numbers. Null for none.</summary>
    IReadOnlyDictionary<string, object?>? Attributes { get; }
}
