using Newtonsoft.Json;

namespace Vantra;

/// <summary>Reads records for which invalid data counts as missing.</summary>
public static class JsonUtilities
{
    /// <param name="data">A new instance when the text contains none.</param>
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
