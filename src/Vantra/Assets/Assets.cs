using System.Text;
using Vantra.Ui;

namespace Vantra;

/// <summary>
/// Loads assets by address: those that code registers with <see cref="AddressAttribute"/>, and the files under <c>content/</c>
/// by their path without extension. Each is created once and shared. When one is missing, damaged or of another type, the
/// result is null, with one error in the log.
/// </summary>
public static class Assets
{
    /// <summary>Returns the names of the files in a content folder: "cars" has "mizara_kado".</summary>
    public static string[] NamesIn(string folder) => ContentFolder.NamesIn(folder);

    public static bool Exists(string address) => Catalogue.Find(address) != null || ContentFolder.Find(address) != null;

    /// <summary>Returns the bytes of a file without caching them; null when there is none. Thread-safe.</summary>
    public static byte[]? ReadFile(string address) => ContentFolder.Find(address) is { } path ? File.ReadAllBytes(path) : null;

    /// <inheritdoc cref="Load(string,Type)"/>
    public static T? Load<T>(string address) where T : class => (T?)Load(address, typeof(T));

    /// <summary>
    /// Loads an asset at once. Templates are returned as the original, which never wakes, or as its component of the requested
    /// type; pictures as sprites or textures; other files as text or bytes, or as any other type if they hold it as JSON.
    /// </summary>
    public static object? Load(string address, Type type)
    {
        var cache = Cache;
        if (Catalogue.Find(address) is { IsScene: false } entry)
            return As(type, address, cache.GetOrMake((address, null), () => entry.Make()));
        if (ContentFolder.Find(address) is { } path)
            return As(type, address, cache.GetOrMake((address, KindOf(path, type)), () => Read(path, File.ReadAllBytes(path), type)));
        Log.Error($"There is no asset \"{address}\".");
        return null;
    }

    /// <summary>
    /// Creates a tree of one's own, with its event handlers, by calling a template's function again. For objects that exist
    /// once; cars and effects are numerous, and copied from the loaded template.
    /// </summary>
    /// <returns>Null when the address has no template.</returns>
    public static SceneObject? Make(string template) => Catalogue.Find(template) is { IsTemplate: true } entry ? (SceneObject)entry.Make() : null;

    /// <inheritdoc cref="LoadAsync(string,Type)"/>
    public static async Task<T?> LoadAsync<T>(string address) where T : class => (T?)await LoadAsync(address, typeof(T));

    /// <summary>Like <see cref="Load(string,Type)"/>, but reads files in the background and returns in a later frame.</summary>
    public static async Task<object?> LoadAsync(string address, Type type)
    {
        var cache = Cache;
        await Task.Yield();
        if (Catalogue.Find(address) != null || ContentFolder.Find(address) is not { } path) return Load(address, type);
        var kind = KindOf(path, type);
        if (cache.Find((address, kind)) is { } known and not EngineObject { IsDestroyed: true }) return As(type, address, known);
        try
        {
            var bytes = await File.ReadAllBytesAsync(path);
            object? picture = kind == typeof(Texture2D) ? await Texture2D.DecodeAsync(bytes, mipmaps: true)
                : kind == typeof(Picture) ? await Task.Run(() => Picture.Decode(Path.GetFileNameWithoutExtension(path), bytes))
                : null;
            while (picture is not null && !cache.TryTakePictureSlot()) await Task.Yield();
            return As(type, address, cache.GetOrMake((address, kind), () => picture ?? Read(path, bytes, type)));
        }
        catch (IOException e)
        {
            Log.Error(e);
            return null;
        }
    }

    /// <summary>
    /// Releases all assets that are no longer referenced. A template that code has changed is then
    /// created again when it is next loaded.
    /// </summary>
    public static async Task ReleaseUnused()
    {
        var cache = Cache;
        cache.HoldWeakly();
        await Task.Run(static () => GC.Collect());
        cache.HoldStrongly();
    }

    private static Type KindOf(string path, Type wanted) =>
        wanted == typeof(byte[]) || Path.GetExtension(path) is not (".png" or ".jpg" or ".webp") ? wanted
        : wanted.IsAssignableTo(typeof(Sprite)) ? typeof(Picture)
        : typeof(Texture2D);

    private static object? Read(string path, byte[] file, Type type)
    {
        if (type == typeof(byte[])) return file;
        if (KindOf(path, type) is var kind && kind == typeof(Texture2D)) return Texture2D.Decode(file, mipmaps: true);
        if (kind == typeof(Picture)) return Picture.Decode(Path.GetFileNameWithoutExtension(path), file);
        var text = Encoding.UTF8.GetString(file.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? file.AsSpan(3) : file);
        return type == typeof(string) ? text : PlainJson.Read(text, type);
    }

    private static object? As(Type type, string address, object? asset)
    {
        if (asset is null) return null; // its failure is in the log already
        var found = type.IsInstanceOfType(asset) ? asset : (asset as SceneObject)?.Components.FirstOrDefault(type.IsInstanceOfType);
        if (found is null) Log.Error($"\"{address}\" is a {asset.GetType().Name}, not a {type.Name}.");
        return found;
    }

    private static AssetCache Cache => GameLoop.Current.Part<AssetCache>();
}
