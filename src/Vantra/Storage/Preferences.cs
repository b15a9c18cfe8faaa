using System.Text;
using System.Text.Json;
using QVX.Files;

namespace Vantra;

/// <summary>
/// Stores small values by key, all in one file. Thread-safe. Changes reach the disk with <see cref="Flush"/>, and when the game
/// ends. The file from before the last flush is kept as a backup, in case the newer one is damaged. The last member of the file
/// is a checksum; remove it when you edit the file by hand.
/// </summary>
public sealed class Preferences
{
    private const string Last = ".last";
    private const string Checksum = "checksum";

    private readonly string _path;
    private readonly Lock _lock = new();
    private readonly Dictionary<string, object> _values;
    private bool _isChanged;

    public Preferences(string path)
    {
        _path = path;
        _values = Load();
    }

    /// <summary>Returns the stored value, or <paramref name="absent"/> when there is none of this kind.</summary>
    public string GetText(string key, string absent = "") => Get(key) as string ?? absent;
    public int GetInt(string key, int absent = 0) => Get(key) is long value ? (int)value : absent;
    public float GetFloat(string key, float absent = 0) => Get(key) is double value ? (float)value : absent;

    public void Set(string key, string value) => Put(key, value);
    public void Set(string key, int value) => Put(key, (long)value);
    public void Set(string key, float value) => Put(key, (double)value);

    public bool Has(string key) => Get(key) != null;

    public void Delete(string key)
    {
        lock (_lock) _isChanged |= _values.Remove(key);
    }

    /// <summary>Writes the changes to disk. A failure is logged, and the next call tries again.</summary>
    public void Flush()
    {
        lock (_lock)
        {
            if (!_isChanged) return;
            try
            {
                if (File.Exists(_path)) AtomicFile.Replace(_path, _path + Last);
                AtomicFile.Write(_path, AddChecksum(Newtonsoft.Json.JsonConvert.SerializeObject(_values, Newtonsoft.Json.Formatting.Indented)));
                _isChanged = false;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"The preferences could not be saved: {e.Message}");
            }
        }
    }

    private object? Get(string key)
    {
        lock (_lock) return _values.GetValueOrDefault(key);
    }

    private void Put(string key, object value)
    {
        lock (_lock)
        {
            if (value.Equals(_values.GetValueOrDefault(key))) return;
            _values[key] = value;
            _isChanged = true;
        }
    }

    private Dictionary<string, object> Load() => TryRead(_path) ?? TryRead(_path + Last) ?? [];

    private static Dictionary<string, object>? TryRead(string path)
    {
        try
        {
            return File.Exists(path) ? Read(AtomicFile.Read(path)) : null;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            // Kept for repair by hand, since the next flush writes a new file.
            var kept = path + ".broken";
            Log.Error($"The preferences cannot be read and were moved to {kept}: {e.Message}");
            try { File.Move(path, kept, overwrite: true); }
            catch (Exception again) when (again is IOException or UnauthorizedAccessException) { }
            return null;
        }
    }

    /// <summary>Adds the checksum as a list: versions of the game that know no checksum then drop it when they write the file again.</summary>
    private static byte[] AddChecksum(string json)
    {
        var values = Encoding.UTF8.GetBytes(json.TrimEnd('}').TrimEnd());
        return values is [_] ? "{}"u8.ToArray() : [.. values, .. Encoding.UTF8.GetBytes($",\n  \"{Checksum}\": [\"{Sum(values)}\"]\n}}")];
    }

    /// <summary>Returns a checksum that changes with any single byte. A cryptographic hash would delay the start.</summary>
    private static string Sum(ReadOnlySpan<byte> values)
    {
        var sum = 14695981039346656037;
        foreach (var value in values) sum = (sum ^ value) * 1099511628211;
        return $"{sum:x16}";
    }

    /// <summary>
    /// Parses the file by hand: the program begins with it, and a serializer's first use would take
    /// longer than everything else here.
    /// </summary>
    private static Dictionary<string, object> Read(ReadOnlySpan<byte> json)
    {
        var values = new Dictionary<string, object>();
        if (json.StartsWith(Encoding.UTF8.Preamble)) json = json[Encoding.UTF8.Preamble.Length..]; // written by an editor
        var reader = new Utf8JsonReader(json, new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip });
        reader.Read();
        if (reader.TokenType != JsonTokenType.StartObject) throw new JsonException("the file is not a JSON object");
        var end = 0;
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var key = reader.GetString()!;
            reader.Read();
            if (key == Checksum)
            {
                reader.Read();
                if (reader.GetString() != Sum(json[..end])) throw new JsonException("the checksum is wrong");
                reader.Read();
                continue;
            }
            if (reader.TokenType == JsonTokenType.String) values[key] = reader.GetString()!;
            else if (reader.TokenType != JsonTokenType.Number) reader.Skip();
            else values[key] = reader.TryGetInt64(out var whole) ? (object)whole : reader.GetDouble();
            end = (int)reader.BytesConsumed;
        }
        return values;
    }
}
