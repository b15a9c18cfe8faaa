namespace Vantra;

/// <summary>What one game has loaded, by address; files also by the type that they were read as.</summary>
internal sealed class AssetCache
{
    private const int PicturesAFrame = 4;

    private readonly Dictionary<(string Address, Type? As), object> _assets = [];
    private Dictionary<(string Address, Type? As), WeakReference> _loose = [];
    private (int Number, int Pictures) _frame;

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
            Log.Error($"\"{key.Address}\" cannot be made: {e.Message}");
            return null;
        }
    }

    /// <summary>
    /// Whether this frame has room for one more picture: handing them to the graphics card takes time, so a list fills
    /// in a few frames instead of halting one.
    /// </summary>
    public bool TakesPicture()
    {
        if (_frame.Number != Frame.Number) _frame = (Frame.Number, 0);
        return ++_frame.Pictures <= PicturesAFrame;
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
