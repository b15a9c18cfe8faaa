namespace Vantra;

/// <summary>
/// Caches which components an object has. Only types that were found are cached: a second component of a known type is found
/// only after <see cref="CleanCache"/>.
/// </summary>
public static class GetComponentWrapper
{
    private static Dictionary<SceneObject, Dictionary<Type, Component[]>> ComponentsCache => GameLoop.Current.Part<Cache>().Components;

    private sealed class Cache
    {
        public Dictionary<SceneObject, Dictionary<Type, Component[]>> Components { get; } = [];
    }

    /// <returns>The cached array, which callers must not change.</returns>
    public static Component[] GetComponentsUsingCache(this SceneObject value, Type type)
    {
        if (ComponentsCache.TryGetValue(value, out var byType) && byType.TryGetValue(type, out var known)) return known;
        Component[] found = [.. value.GetAll<Component>().Where(type.IsInstanceOfType)];
        if (found.Length == 0) return found;
        if (byType is null) ComponentsCache.Add(value, byType = []);
        return byType[type] = found;
    }

    public static Component? GetComponentUsingCache(this SceneObject value, Type type) => value.GetComponentsUsingCache(type).FirstOrDefault();
    public static T? GetComponentUsingCache<T>(this SceneObject value) where T : class => value.GetComponentUsingCache(typeof(T)) as T;

    /// <summary>Clears the cache of one object, or of all. Destroyed objects are removed in either case.</summary>
    public static void CleanCache(SceneObject? value = null)
    {
        var cache = ComponentsCache;
        if (value is null) cache.Clear();
        else cache.Remove(value);
        foreach (var gone in cache.Keys.Where(static key => key.IsNull()).ToArray()) cache.Remove(gone);
    }
}
