using System.Collections;

namespace Lanternfold.EventTracker;

/// <summary>
/// What is known of an event:
/// <code>new EventAttributes { { "car_id", car.Id }, { "free", isFree } }</code>
/// </summary>
public sealed class EventAttributes : IEventAttributes
{
    private readonly List<IEventAttribute> _list = [];

    public IEnumerable<IEventAttribute> Value => _list;
    public int Count => _list.Count;

    /// <summary>Leaves out default values: null, false, zero, the earliest date. An empty text is kept.</summary>
    public void Add<TValue>(string key, TValue value)
    {
        if (value is IEventAttributes nested) _list.Add(new EventAttribute(key, nested));
        else if (!EqualityComparer<TValue>.Default.Equals(value, default)) _list.Add(new EventAttribute(key, (object?)value));
    }

    public IEnumerator<IEventAttribute> GetEnumerator() => _list.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
