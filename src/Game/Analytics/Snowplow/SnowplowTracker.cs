using System.Net.Http.Headers;
using System.Text;
using Lanternfold.EventTracker;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vantra;

namespace QVX;

/// <summary>Sends events to a Snowplow collector. They wait in a file until it has accepted them.</summary>
/// <param name="nameSpace">Distinguishes trackers that send to the same collector.</param>
/// <param name="path">Path of that file.</param>
internal sealed class SnowplowTracker(Uri collector, string nameSpace, string appId, string path, SnowplowSubject subject, SnowplowSession session, TimeProvider time)
{
    private const string EventSchema = "iglu:com.snowplowanalytics.snowplow/unstruct_event/jsonschema/1-0-0";
    private const string ContextsSchema = "iglu:com.snowplowanalytics.snowplow/contexts/jsonschema/1-0-1";

    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(10), LongPause = TimeSpan.FromSeconds(60);

    private readonly EventCollector _events = new(
        new JsonFileBuffer(new(path)), new SnowplowRemote(collector, time), subject, new SequentialTaskScheduler());

    /// <param name="contexts">Self-describing, as the event.</param>
    /// <returns>Completes when the event is written.</returns>
    public Task Track(JObject selfDescribing, params ReadOnlySpan<JObject> contexts)
    {
        var id = Guid.NewGuid().ToString();
        return Track(id, selfDescribing, [.. contexts, session.Describe(id)]);
    }

    private Task Track(string id, JObject selfDescribing, JArray contexts) => _events.Track("ue", time.GetUtcNow() - DateTimeOffset.UnixEpoch, new EventAttributes
    {
        { "e", "ue" },
        { "eid", id },
        { "dtm", time.GetUtcNow().ToUnixTimeMilliseconds().ToString(null, null) },
        { "tna", nameSpace },
        { "aid", appId },
        { "p", GetCurrentDevicePlatform() },
        { "tv", "vantra-1" },
        { "ue_px", Pack(EventSchema, selfDescribing) },
        { "cx", Pack(ContextsSchema, contexts) },
    });

    /// <summary>Returns the collector's code for a phone or a computer.</summary>
    public static string GetCurrentDevicePlatform() => OperatingSystem.IsAndroid() || OperatingSystem.IsIOS() ? "mob" : "pc";

    /// <summary>Sends the collected events regularly, until it is stopped.</summary>
    public async Task Run(CancellationToken stop)
    {
        while (!stop.IsCancellationRequested)
        {
            var pause = Pause;
            try
            {
                await _events.Flush();
            }
            catch (Exception e) when (e is HttpRequestException or TaskCanceledException or IOException)
            {
                pause = LongPause; // the events stay in the file
            }
            await Task.Delay(pause, time, stop);
        }
    }

    private static string Pack(string schema, JToken data) =>
        Convert.ToBase64String(Encoding.UTF8.GetBytes(new JObject { ["schema"] = schema, ["data"] = data }.ToString(Formatting.None)));
}

/// <summary>Posts events in batches that a collector accepts. It recognises duplicates by their ids.</summary>
internal sealed class SnowplowRemote(Uri collector, TimeProvider time) : IEventRemote
{
    private const int SendLimit = 500, ByteLimit = 52_000;
    private const string PayloadSchema = "iglu:com.snowplowanalytics.snowplow/payload_data/jsonschema/1-0-4";

    private readonly HttpClient _client = new(new SocketsHttpHandler { AllowAutoRedirect = false }) { Timeout = TimeSpan.FromSeconds(5) };

    public async Task Submit(IEnumerable<IEvent> events)
    {
        var (batch, bytes) = (new List<string>(), 0);
        foreach (var evt in events)
        {
            var text = JsonConvert.SerializeObject(evt.Attributes);
            if (batch.Count == SendLimit || batch.Count > 0 && bytes + text.Length > ByteLimit)
            {
                await Post(batch);
                (batch, bytes) = ([], 0);
            }
            batch.Add(text);
            bytes += text.Length;
        }
        if (batch.Count > 0) await Post(batch);
    }

    private async Task Post(List<string> events)
    {
        var sent = $",\"stm\":\"{time.GetUtcNow().ToUnixTimeMilliseconds()}\"}}";
        using var body = new StringContent(
            $"{{\"schema\":\"{PayloadSchema}\",\"data\":[{string.Join(',', events.Select(text => text[..^1] + sent))}]}}", new MediaTypeHeaderValue("application/json", "utf-8"));
        using var response = await _client.PostAsync(new Uri(collector, "/com.snowplowanalytics.snowplow/tp2"), body);
        response.EnsureSuccessStatusCode();
    }
}
