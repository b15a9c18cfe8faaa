using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using QVX.Files;

namespace Lanternfold.EventTracker;

public readonly record struct JsonFileBufferOptions(string LogFile);

/// <summary>
/// Keeps events in a file, one per line, so that they survive the end of the game. A batch that is being sent is moved to a second file until
/// it has arrived, or is known to have failed.
/// </summary>
public sealed class JsonFileBuffer(JsonFileBufferOptions options) : IEventBuffer
{
    /// <summary>Above this size the oldest events are dropped, in case nothing can be sent.</summary>
    internal const int MaxBytes = 1 << 20;

    // Dates stay text.
    private static readonly JsonSerializerSettings AsWritten = new() { DateParseHandling = DateParseHandling.None, Culture = CultureInfo.InvariantCulture };

    private readonly string _logFilePath = options.LogFile;
    private readonly string _copyFilePath = options.LogFile + "_copy", _returnedFilePath = options.LogFile + "_returned";
    private readonly Lock _lock = new();

    public void Stash(IEvent evt)
    {
        var line = JsonConvert.SerializeObject(
            new { name = evt.Name, timestamp = (long)evt.Timestamp.TotalSeconds, attributes = evt.Attributes ?? new Dictionary<string, object?>() }, AsWritten);
        lock (_lock)
        {
            if (new FileInfo(_logFilePath) is { Exists: true, Length: > MaxBytes }) DropOldest();
            using var file = new FileStream(_logFilePath, FileMode.OpenOrCreate, FileAccess.ReadWrite);
            // The last line may have been cut off by a crash. It is lost, but this event must not be lost with it.
            var isBroken = file.Length > 0 && file.Seek(-1, SeekOrigin.End) >= 0 && file.ReadByte() != '\n';
            file.Seek(0, SeekOrigin.End);
            file.Write(Encoding.UTF8.GetBytes((isBroken ? "\n" : "") + line + "\n"));
        }
    }

    public IReadOnlyList<IEvent> Flush()
    {
        lock (_lock)
        {
            // It is unknown whether this batch has arrived: better lost than counted twice.
            if (File.Exists(_copyFilePath)) return [];
            var next = File.Exists(_returnedFilePath) ? _returnedFilePath : _logFilePath;
            if (!File.Exists(next)) return [];
            File.Move(next, _copyFilePath);
            return [.. File.ReadLines(_copyFilePath).Select(Read).OfType<IEvent>()];
        }
    }

    public void Clear()
    {
        lock (_lock) File.Delete(_copyFilePath);
    }

    public void Return()
    {
        lock (_lock)
        {
            if (File.Exists(_copyFilePath)) File.Move(_copyFilePath, _returnedFilePath);
        }
    }

    private void DropOldest()
    {
        var lines = File.ReadAllLines(_logFilePath);
        AtomicFile.Write(_logFilePath, Encoding.UTF8.GetBytes(string.Concat(lines.Skip(lines.Length / 2).Select(line => line + "\n"))));
    }

    /// <summary>Returns null for an empty or damaged line.</summary>
    private static OutputEventRecord? Read(string line)
    {
        if (line.Length == 0) return null;
        try
        {
            if (JsonConvert.DeserializeObject<OutputEventRecord>(line, AsWritten) is { Seconds: not null } record) return record;
            Logging.Info($"Read error: {line}", important: false);
        }
        catch (Exception e) when (e is JsonException or OverflowException)
        {
            Logging.Info($"Read error: {e.Message}", important: false);
        }
        return null;
    }

    private sealed class OutputEventRecord : IEvent
    {
        [JsonProperty("name")] public string? Name { get; set; }
        [JsonProperty("timestamp")] public long? Seconds { get; set; }
        [JsonProperty("attributes")] public OrderedDictionary<string, object?>? Values { get; set; }

        [JsonIgnore] public TimeSpan Timestamp => TimeSpan.FromSeconds(Seconds ?? 0);
        [JsonIgnore] public IReadOnlyDictionary<string, object?>? Attributes => Values;
    }
}

public static class JsonFileBufferExtension
{
    public static EventTrackerInitializer InstallBuffer(this EventTrackerInitializer initializer, JsonFileBufferOptions options) =>
        initializer.InstallBuffer(new JsonFileBuffer(options));
}
