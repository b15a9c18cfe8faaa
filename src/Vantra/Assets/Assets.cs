using System.Text;

namespace Vantra;

/// <summary>
/// Everything by address: what code offers with <see cref="AddressAttribute"/>, and the files under <c>content/</c>
/// by their path without extension. Each is made once and shared. What is missing, broken or of another type is
/// none, with one line in the log.
/// </summary>
public static class Assets
{
    public static bool Exists(string address) => Catalogue.Find(address) != null || ContentFolder.Find(address) != null;

    /// <summary>
    /// Loads at once. Templates come as their sleeping original, or as its component of the wanted type; a file as
    /// text, bytes or a texture, and as any other type when it holds such a record as JSON.
    /// </summary>
    public static T? Load<T>(string address) where T : class
    {
        var cache = Cache;
        if (Catalogue.Find(address) is { IsScene: false } entry)
            return As<T>(address, cache.GetOrMake((address, null), () => entry.Make()));
        if (ContentFolder.Find(address) is { } path)
            return As<T>(address, cache.GetOrMake((address, typeof(T)), () => Read<T>(File.ReadAllBytes(path))));
        EngineLog.Error($"There is nothing called \"{address}\".");
        return null;
    }

    /// <summary>Like <see cref="Load"/>, but files are read elsewhere and the waiting code goes on in a later frame.</summary>
    public static async Task<T?> LoadAsync<T>(string address) where T : class
    {
        var cache = Cache;
        await Task.Yield();
        if (Catalogue.Find(address) != null || ContentFolder.Find(address) is not { } path) return Load<T>(address);
        if (cache.Find((address, typeof(T))) is T known) return known;
        try
        {
            var bytes = await File.ReadAllBytesAsync(path);
            return As<T>(address, cache.GetOrMake((address, typeof(T)), () => Read<T>(bytes)));
        }
        catch (IOException e)
        {
            EngineLog.Exception(e);
            return null;
        }
    }

    /// <summary>
    /// Lets go of everything that nobody refers to any more. A template that code changed is made anew when it is
    /// next asked for.
    /// </summary>
    public static async Task ReleaseUnused()
    {
        var cache = Cache;
        cache.Loosen();
        await Task.Run(static () => GC.Collect());
        cache.Tighten();
    }

    private static object? Read<T>(byte[] file)
    {
        if (typeof(T) == typeof(byte[])) return file;
        if (typeof(T) == typeof(Texture2D)) return Texture2D.Decode(file);
        var text = Encoding.UTF8.GetString(file.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? file.AsSpan(3) : file);
        return typeof(T) == typeof(string) ? text : PlainJson.Read<T>(text);
    }

    private static T? As<T>(string address, object? asset) where T : class
    {
        if (asset is null) return null; // its failure is in the log already
        var found = asset as T ?? (asset as SceneObject)?.Get<T>();
        if (found is null) EngineLog.Error($"\"{address}\" is a {asset.GetType().Name}, not a {typeof(T).Name}.");
        return found;
    }

    private static AssetCache Cache => GameLoop.Current.Part<AssetCache>();
}
