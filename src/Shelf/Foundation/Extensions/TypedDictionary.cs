using System.Collections.Concurrent;

namespace QVX.Cloud.Shared.Platform.Base;

/// <summary>
/// Items registered under types, found again for every type that is one of them. Items of one type are not guarded
/// against use from several threads.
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

    /// <summary>An item that is registered under several of the key's types comes once for each.</summary>
    public IEnumerable<TItem> Get(Type key)
    {
        foreach (var type in key.GetSignature())
            if (_items.TryGetValue(type, out var items))
                foreach (var item in items)
                    yield return item;
    }
}
