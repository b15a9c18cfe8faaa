namespace Vantra;

/// <summary>The loaded assets of one game by address, and for files also by the type that they were read as.</summary>
internal sealed class AssetCache
{
    private const int PicturesAFrame = 4;

    private readonly Dictionary<(string Address, Type? As), object> _assets = [];
    private Dictionary<(string Address, Type? As), WeakReference> _loose = [];
    private (int Number, int Pictures) _frame;

    public object? Find((string Address, Type? As) key) =>
        _assets.GetValueOrDefault(key) ?? _loose.GetValueOrDefault(key)?.Target;

    /// <summary>Returns the cached asset, or creates it. Returns null and logs the reason if that fails.</summary>
    public object? GetOrMake((string Address, Type? As) key, Func<object?> make)
    {
        if (Find(key) is { } known && known is not EngineObject { IsDestroyed: true }) return known;
        try
        {
            return _assets[key] = make() ?? throw new InvalidDataException("its content is damaged");
        }
        catch (Exception e)
        {
            Log.Error($"The asset \"{key.Address}\" cannot be loaded: {e.Message}");
            return null;
        }
    }

    /// <summary>
    /// Counts a picture against the limit of this frame, and returns false when there is no room for it. Uploads to the
    /// graphics card take time, so a list fills over a few frames instead of blocking one.
    /// </summary>
    public bool TryTakePictureSlot()
    {
        if (_frame.Number != Frame.Number) _frame = (Frame.Number, 0);
        return ++_frame.Pictures <= PicturesAFrame;
    }

    /// <summary>Turns all references into weak ones, so that unused assets can be collected.</summary>
    public void HoldWeakly()
    {
        foreach (var (key, asset) in _assets) _loose[key] = new(asset);
        _assets.Clear();
    }

    /// <summary>Holds the assets that still exist by strong references again.</summary>
    public void HoldStrongly()
    {
        foreach (var (key, reference) in _loose)
            if (reference.Target is { } asset) _assets.TryAdd(key, asset);
        _loose = [];
    }
}
