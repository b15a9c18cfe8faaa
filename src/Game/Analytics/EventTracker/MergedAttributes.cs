/*
 * Joins attribute sets in the order of the Add calls and keeps duplicate names, so the caller must
 * add the set that is to take precedence last.
 */
using System.Collections;

namespace Lanternfold.EventTracker;

/// <summary>Several sets, one behind the other.</summary>
internal sealed class MergedAttributes : IEventAttributes
{
    private readonly List<IEventAttribute> _list = [];

    public IEnumerable<IEventAttribute> Value => _list;

    public void Add(IEventAttribute attribute) => _list.Add(attribute);

    public void Add(IEventAttributes? attributes)
    {
        if (attributes is not null) _list.AddRange(attributes);
    }

    public IEnumerator<IEventAttribute> GetEnumerator() => _list.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
