namespace Vantra;

/// <summary>
/// Remembers which components an object has. Only what was found is remembered: a second one of a known type is seen after
/// <see cref="CleanCache"/>.
/// </summary>
public static class GetComponentWrapper
{
    private static Dictionary<SceneObject, Dictionary<Type, Component[]>> ComponentsCache => GameLoop.Current.Part<Cache>().Components;

    private sealed class Cache
    {
        public Dictionary<SceneObject, Dictionary<Type, Component[]>> Components { get; } = [];
    }

    /// <returns>Shared: nobody may change it.</returns>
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

    /// <summary>Forgets one object, or all; those that were destroyed go in any case.</summary>
    public static void CleanCache(SceneObject? value = null)
    {
        var cache = ComponentsCache;
        if (value is null) cache.Clear();
        else cache.Remove(value);
        foreach (var gone in cache.Keys.Where(static key => key.IsNull()).ToArray()) cache.Remove(gone);
    }
}
