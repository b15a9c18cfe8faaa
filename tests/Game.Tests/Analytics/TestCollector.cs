using System.Net;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace QVX.Tests.Analytics;

/// <summary>Receives events on this machine, like a studio's proxy.</summary>
internal sealed class TestCollector : IDisposable
{
    private readonly HttpListener _listener = new();
    private readonly List<JObject> _events = [];

    public TestCollector()
    {
        Host = $"127.0.0.1:{FreePort.Find()}";
        _listener.Prefixes.Add($"http://{Host}/");
        _listener.Start();
        _ = Listen();
    }

    public string Host { get; }

    /// <summary>The status of its responses. Events are only accepted if it is OK.</summary>
    public HttpStatusCode Status { get; set; } = HttpStatusCode.OK;

    public bool IsAway { set => Status = value ? HttpStatusCode.ServiceUnavailable : HttpStatusCode.OK; }

    public int Requests { get; private set; }
    public string? LastAuthorization { get; private set; }

    /// <summary>In the order in which they arrived.</summary>
    public IReadOnlyList<JObject> Events
    {
        get
        {
            lock (_events) return [.. _events];
        }
    }

    public IEnumerable<string> Names => Events.Select(evt => (string)evt["event_name"]!);

    public void Dispose() => _listener.Close();

    private async Task Listen()
    {
        while (_listener.IsListening)
        {
            HttpListenerContext http;
            try { http = await _listener.GetContextAsync(); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }

            using var reader = new JsonTextReader(new StreamReader(http.Request.InputStream)) { DateParseHandling = DateParseHandling.None };
            var body = await JObject.LoadAsync(reader);
            lock (_events)
            {
                (Requests, LastAuthorization) = (Requests + 1, http.Request.Headers["Authorization"]);
                if (Status == HttpStatusCode.OK) _events.AddRange((body["records"] ?? body["data"])!.Select(record => (JObject)(record["value"] ?? record)));
            }
            http.Response.StatusCode = (int)Status;
            http.Response.Close();
        }
    }
}
