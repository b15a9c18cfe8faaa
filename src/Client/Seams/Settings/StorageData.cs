using Newtonsoft.Json;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote.Serializer;
using Vantra;

namespace QVX;

/// <summary>
/// Records in the player's preferences, each written to disk as a whole before the call returns. An instance caches records that
/// ship with the game, one of each type.
/// </summary>
public sealed class StorageData
{
    private static readonly Dictionary<Type, string> DataFiles = new() { [typeof(AppConfigData)] = "AppConfig", [typeof(GameUrlData)] = "GameUrlSettings" };

    private readonly Dictionary<Type, object> _cache = [];

    public void Add<T>(T data) where T : class => _cache[typeof(T)] = data;

    /// <param name="load">Whether to read the type's file when it is not cached yet.</param>
    public T? Get<T>(bool load = true) where T : class =>
        _cache.TryGetValue(typeof(T), out var known) ? (T)known : load && FileNameByType<T>() is { } file ? LoadFromResources<T>(file) : null;

    public T? LoadFromResources<T>(string fileName) where T : class => Keep(ResourcesUtility.ReadJsonFromResources<T>(fileName));
    public T? LoadFromAsset<T>(string fileName) where T : class => Keep(ResourcesUtility.ReadJsonFromAssets<T>(fileName));
    public static string? FileNameByType<T>() => DataFiles.GetValueOrDefault(typeof(T));
    public void Clear() => _cache.Clear();

    private T? Keep<T>(T? data) where T : class
    {
        if (data is not null) Add(data);
        return data;
    }

    /// <summary>Returns null when nothing is stored or it cannot be read.</summary>
    public static T? LoadPrefs<T>(string key) where T : class
    {
        try
        {
            return AppData.Preferences.GetText(key) is { Length: > 0 } stored ? PlainJson.Read<T>(stored) : null;
        }
        catch (JsonException e)
        {
            Log.Error($"The stored value of \"{key}\" cannot be read and is reset: {e.Message}");
            return null;
        }
    }

    public static void SavePrefs<T>(string key, T data) where T : class => SaveText(key, PlainJson.Write(data));

    /// <summary>Reads a value of any type that <see cref="SavePrefsRaw{T}"/> has written. Deletes one that cannot be read.</summary>
    public static T? LoadPrefsRaw<T>(string key)
    {
        if (LoadPrefsRaw(key) is not { } stored) return default;
        try
        {
            return DataSerializer.Instance.DeserializeFromString<T>(stored);
        }
        catch (Exception e)
        {
            Log.Error($"Failed to deserialized prefs with key {key}, clearing: {e.Message}");
            ClearPrefs(key);
            return default;
        }
    }

    public static string? LoadPrefsRaw(string key) => AppData.Preferences.GetText(key) is { Length: > 0 } stored ? stored : null;

    /// <summary>Stores strings as they are, and serializes other values. If that fails, the old value stays.</summary>
    public static void SavePrefsRaw<T>(string key, T data)
    {
        try
        {
            SaveText(key, data as string ?? DataSerializer.Instance.SerializeAsString(data));
        }
        catch (Exception e)
        {
            Log.Error($"Failed to serialize prefs for key {key}, save skipped: {e.Message}");
        }
    }

    public static void ClearPrefs(string key)
    {
        AppData.Preferences.Delete(key);
        AppData.Preferences.Flush();
    }

    private static void SaveText(string key, string text)
    {
        AppData.Preferences.Set(key, text);
        AppData.Preferences.Flush();
    }
}

public static partial class Services
{
    public static StorageData Storage => GetOrCreate<StorageData, StorageData>();
}
