using System.Globalization;

namespace Lanternfold.EventTracker;

/// <summary>An event with flattened attributes: the names of those in a nested set begin with the name of the set.</summary>
public sealed class Event : IEvent
{
    private readonly OrderedDictionary<string, object?> _attrs = [];

    public Event(string name, TimeSpan timestamp, IEventAttributes attributes)
    {
        (Name, Timestamp) = (name, timestamp);
        PopulateAttrs(attributes, "");
    }

    public Event(string name, TimeSpan timestamp, IReadOnlyDictionary<string, object?> attributes)
    {
        (Name, Timestamp) = (name, timestamp);
        foreach (var (key, value) in attributes) _attrs.Add(key, value);
    }

    public string Name { get; }
    public TimeSpan Timestamp { get; }
    public IReadOnlyDictionary<string, object?> Attributes => _attrs;

    private void PopulateAttrs(IEventAttributes attributes, string prefix)
    {
        foreach (var attribute in attributes)
        {
            if (attribute.Value.TryGetScalar(out var scalar)) _attrs[prefix + attribute.Name] = Simplify(scalar);
            else if (attribute.Value.TryGetAttributes(out var nested)) PopulateAttrs(nested!, $"{prefix}{attribute.Name}_");
        }
    }

    private static object? Simplify(object? value) => value switch
    {
        DateTime date => date.ToString("s", CultureInfo.InvariantCulture),
        TimeSpan span => (long)span.TotalSeconds,
        _ => value,
    };
}
