using Newtonsoft.Json;

namespace Vantra;

/// <summary>For records of which a damaged one is as good as none.</summary>
public static class JsonUtilities
{
    /// <param name="data">A new one where the text holds none.</param>
    public static bool TryDeserializeJson<T>(string? jsonData, out T data) where T : class, new()
    {
        try
        {
            if (!string.IsNullOrEmpty(jsonData) && PlainJson.Read<T>(jsonData) is { } read)
            {
                data = read;
                return true;
            }
        }
        catch (JsonException) { }
        data = new();
        return false;
    }

    /// <inheritdoc cref="TryDeserializeJson"/>
    public static bool TryLoadPlayerPrefsJson<T>(string playerPrefsKey, out T data) where T : class, new() =>
        TryDeserializeJson(AppData.Preferences.GetText(playerPrefsKey), out data);
}
