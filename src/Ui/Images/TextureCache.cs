using Vantra;

namespace QVX.UI;

/// <summary>Caches the most recently loaded textures by file path.</summary>
public sealed class TextureCache
{
    private const int MaxCacheSize = 5;

    private readonly Dictionary<string, Texture2D> _cache = [];
    private readonly Queue<string> _queue = [];

    public static TextureCache Current => GameLoop.Current.Part<TextureCache>();

    /// <summary>Returns null when the texture is not cached or was destroyed.</summary>
    public Texture2D? GetFromCache(string key) => _cache.GetValueOrDefault(key) is { } texture && texture.Exists() ? texture : null;

    public void AddToCache(string key, Texture2D texture)
    {
        if (!_cache.ContainsKey(key))
        {
            if (_queue.Count == MaxCacheSize) _cache.Remove(_queue.Dequeue());
            _queue.Enqueue(key);
        }
        _cache[key] = texture;
    }

    public void ClearCache()
    {
        _cache.Clear();
        _queue.Clear();
    }
}
