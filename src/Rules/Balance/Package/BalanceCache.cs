using System.Collections.Concurrent;
using QVX.Cloud.Shared.Logger;

namespace Balance;

/// <summary>Downloaded files, shared by the whole process.</summary>
public sealed class BalanceCache
{
    private static readonly ConcurrentDictionary<string, byte[]> Files = [];

    public byte[]? Find(Uri uri) => Files.GetValueOrDefault(uri.ToString());

    /// <summary>A URL keeps its first bytes: a new version has a new one.</summary>
    public void TryCache(Uri uri, byte[] bytes)
    {
        if (Files.TryAdd(uri.ToString(), bytes)) Log.Debug($"Save balance stream to cache: {uri}");
    }
}
