using System.Collections.Concurrent;

namespace QVX.Cloud.Shared.Platform.Base;

/// <summary>
/// Items registered by type. A lookup also finds items registered for base types and interfaces of the type. Not thread-safe for
/// items of the same type.
/// </summary>
public sealed class TypedDictionary<TItem>
{
    private readonly ConcurrentDictionary<Type, HashSet<TItem>> _items = [];

    public void Add<TKey>(TItem item) => _items.GetOrAdd(typeof(TKey), _ => []).Add(item);

    public void Remove<TKey>(TItem item)
    {
        if (_items.TryGetValue(typeof(TKey), out var items)) items.Remove(item);
    }

    public IEnumerable<TItem> Get<TKey>() => Get(typeof(TKey));

    /// <summary>Returns an item several times if it is registered for several types of the key's signature.</summary>
    public IEnumerable<TItem> Get(Type key)
    {
        foreach (var type in key.GetSignature())
            if (_items.TryGetValue(type, out var items))
                foreach (var item in items)
                    yield return item;
    }
}
