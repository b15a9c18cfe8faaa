using System.Globalization;
using System.Net;
using System.Text;
using QVX.Cloud.Shared.Remote.Cloud;

namespace QVX.Tests.Cloud;

/// <summary>A fake of the cloud's services on this machine. It accepts a single key, refuses unsigned requests, and responds as the test specifies.</summary>
internal sealed class FakeCloud : IDisposable
{
    private readonly HttpListener _listener = new();
    private readonly Func<Request, Response> _answer;

    public FakeCloud(Func<Request, Response> answer)
    {
        _answer = answer;
        _listener.Prefixes.Add(Address.ToString());
        _listener.Start();
        _ = Listen();
    }

    public Uri Address { get; } = FreePort.Address();

    public List<Request> Requests { get; } = [];

    public static EntryPoint EntryPoint => new(
        "dev", "secret", "key", "arn:aws:lambda:eu-west-1:42:function:sign-in", "arn:aws:lambda:eu-central-1:42:function:game:live",
        "arn:aws:lambda:eu-west-1:42:function:chat", ["eu"], [])
    { Version = new Version(1, 2, 3) };

    public void Dispose() => _listener.Close();

    private async Task Listen()
    {
        try
        {
            while (true) await Serve(await _listener.GetContextAsync());
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
        {
        }
    }

    private async Task Serve(HttpListenerContext http)
    {
        var body = new MemoryStream();
        await http.Request.InputStream.CopyToAsync(body);
        var request = new Request(http.Request.RawUrl!, http.Request.Headers.AllKeys.ToDictionary(name => name!, name => http.Request.Headers[name]!), body.ToArray());
        Requests.Add(request);

        var response = IsSigned(request) ? _answer(request) : new Response("", 403);
        http.Response.StatusCode = response.Status;
        foreach (var (name, value) in response.Headers) http.Response.AddHeader(name, value);
        var answer = Encoding.UTF8.GetBytes(response.Body);
        http.Response.ContentLength64 = answer.Length;
        await http.Response.OutputStream.WriteAsync(answer);
        http.Response.Close();
    }

    /// <summary>Signs the request again and compares the signatures.</summary>
    private bool IsSigned(Request request)
    {
        var sent = request.Headers["Authorization"];
        var names = sent.Split("SignedHeaders=")[1].Split(',')[0].Split(';');
        var scope = sent.Split("Credential=")[1].Split(',')[0].Split('/');
        var headers = request.Headers.Where(header => names.Contains(header.Key.ToLowerInvariant())).ToDictionary();
        var signer = new V4HeaderSigner { EndpointUri = new Uri(Address, request.Path), HttpMethod = "POST", Region = scope[2], Service = scope[3] };
        var now = DateTimeOffset.ParseExact(request.Headers["X-Amz-Date"], "yyyyMMddTHHmmssZ", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal);
        return sent == signer.ComputeSignature(headers, "", V4HeaderSigner.Sha256(request.Body), "key", "secret", now);
    }

    public sealed record Request(string Path, Dictionary<string, string> Headers, byte[] Body)
    {
        public string Text => Encoding.UTF8.GetString(Body);
    }

    public sealed record Response(string Body, int Status = 200)
    {
        public Dictionary<string, string> Headers { get; init; } = [];
    }
}
