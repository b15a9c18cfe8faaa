namespace Vantra;

/// <summary>What one game has loaded, by address; files also by the type that they were read as.</summary>
internal sealed class AssetCache
{
    private readonly Dictionary<(string Address, Type? As), object> _assets = [];
    private Dictionary<(string Address, Type? As), WeakReference> _loose = [];

    public object? Find((string Address, Type? As) key) =>
        _assets.GetValueOrDefault(key) ?? _loose.GetValueOrDefault(key)?.Target;

    /// <summary>Null, and the reason in the log, when it cannot be made.</summary>
    public object? GetOrMake((string Address, Type? As) key, Func<object?> make)
    {
        if (Find(key) is { } known && known is not EngineObject { IsDestroyed: true }) return known;
        try
        {
            return _assets[key] = make() ?? throw new InvalidDataException("its content is damaged");
        }
        catch (Exception e)
        {
            EngineLog.Error($"\"{key.Address}\" cannot be made: {e.Message}");
            return null;
        }
    }

    /// <summary>Holds everything only as long as somebody else does.</summary>
    public void Loosen()
    {
        foreach (var (key, asset) in _assets) _loose[key] = new(asset);
        _assets.Clear();
    }

    /// <summary>Holds what is still there.</summary>
    public void Tighten()
    {
        foreach (var (key, reference) in _loose)
            if (reference.Target is { } asset) _assets.TryAdd(key, asset);
        _loose = [];
    }
}
