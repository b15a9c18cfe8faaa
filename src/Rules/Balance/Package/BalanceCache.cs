using System.Collections.Concurrent;

namespace Balance;

/// <summary>Caches downloaded files for the whole process.</summary>
public sealed class BalanceCache
{
    private static readonly ConcurrentDictionary<string, byte[]> Files = [];

    public MemoryStream? GetStream(Uri uri) => Files.TryGetValue(uri.ToString(), out var bytes) ? new(bytes, writable: false) : null;

    /// <summary>Caches a file unless its URL is cached already: a new version has a new URL.</summary>
    public void TryCache(Uri uri, MemoryStream stream)
    {
        var url = uri.ToString();
        if (!Files.ContainsKey(url) && Files.TryAdd(url, stream.ToArray())) Log.Debug($"Save balance stream to cache: {uri}");
    }
}
