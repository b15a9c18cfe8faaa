using System.Net.Http.Headers;
using System.Text;
using Newtonsoft.Json;

namespace Lanternfold.EventTracker;

/// <summary>Posts events to a topic of a Kafka REST proxy.</summary>
public sealed class ConfluentRestRemote : IEventRemote
{
    private static readonly TimeSpan RequestTimeout = TimeSpan.FromSeconds(5);

    private readonly IConfluentRestRemoteOptions _options;
    private readonly HttpClient _client;

    public ConfluentRestRemote(IConfluentRestRemoteOptions options)
    {
        _options = options;
        // No redirects: another server must not get the credentials.
        _client = new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = false }) { Timeout = RequestTimeout };
        var server = new Uri(options.Url);
        if (options.Authorization.Length > 0 && (server.Scheme == Uri.UriSchemeHttps || server.IsLoopback))
            _client.DefaultRequestHeaders.TryAddWithoutValidation("Authorization", options.Authorization);
        _client.DefaultRequestHeaders.Accept.Add(new("application/vnd.kafka.v2+json"));
    }

    public async Task Submit(IEnumerable<IEvent> events)
    {
        var records = events.Select(BuildRecord).ToArray();
        if (records is []) return;
        var payload = JsonConvert.SerializeObject(new { records });
        using var body = new StringContent(payload, Encoding.UTF8, new MediaTypeHeaderValue("application/vnd.kafka.json.v2+json", "utf-8"));
        using var response = await _client.PostAsync(_options.Url, body);
        response.EnsureSuccessStatusCode();
        if (!Logging.IsActive) return;
        Logging.Info($"Send {records.Length}", important: true);
        Logging.Info(payload, important: false);
    }

    /// <summary>The event's name and time come first; attributes cannot replace them.</summary>
    public IReadOnlyDictionary<string, object> BuildRecord(IEvent evt)
    {
        var value = new OrderedDictionary<string, object?>
        {
            [_options.Scheme.EventNameField] = evt.Name,
            [_options.Scheme.TimestampField] = (long)evt.Timestamp.TotalSeconds,
        };
        foreach (var (name, attribute) in evt.Attributes ?? new Dictionary<string, object?>()) value.TryAdd(name, attribute);
        return new Dictionary<string, object> { ["value"] = value };
    }
}

public static class ConfluentRestRemoteExtension
{
    public static EventTrackerInitializer InstallRemote(this EventTrackerInitializer initializer, IConfluentRestRemoteOptions options) =>
        initializer.InstallRemote(new ConfluentRestRemote(options));
}
