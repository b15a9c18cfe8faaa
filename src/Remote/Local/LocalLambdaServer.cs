using System.Net;
using System.Text;

namespace QVX.Cloud.Shared.Remote.Local;

/// <summary>Serves a back end to clients in other processes. It only transports calls: the back end decides what a client may do.</summary>
public sealed class LocalLambdaServer : IDisposable
{
    /// <summary>The largest call in Base64, and some more.</summary>
    private const int MaxRequest = 2 << 20;

    /// <summary>What most calls stay below.</summary>
    private const int LargeRequest = 1 << 16;

    private static readonly TimeSpan BodyLimit = TimeSpan.FromSeconds(10);

    private readonly HttpListener _listener = new();

    /// <summary>Limits how many large calls are read at the same time. Otherwise strangers could exhaust the memory.</summary>
    private readonly SemaphoreSlim _large = new(4);

    private readonly LocalLambdaService _service;

    /// <param name="address">With a slash at its end.</param>
    /// <inheritdoc cref="LocalLambdaService"/>
    public LocalLambdaServer(Uri address, Func<string, IBackEndLink> open, string content)
    {
        _service = new(open, content);
        _listener.Prefixes.Add(address.ToString());
        _listener.StartWarm();
        _ = _listener.ServeAll(Serve);
    }

    public void Dispose() => _listener.Close();

    private async Task Serve(HttpListenerContext http)
    {
        try
        {
            var isCall = http.Request.HttpMethod == "POST" && http.Request.Url?.Segments[^1] == "lambda";
            if (!isCall || FindClient(http.Request) is not { } client) http.Response.StatusCode = 400;
            else if (await ReadInTime(http.Request) is not { } text) http.Response.StatusCode = 413;
            else if (await _service.Answer(client, text) is var (status, answer) && answer is null) http.Response.StatusCode = (int)status;
            else await Write(http.Response, answer);
        }
        catch (TimeoutException)
        {
            (http.Response.StatusCode, http.Response.KeepAlive) = (408, false);
        }
        catch (Exception) when (!_listener.IsListening)
        {
            // Closed meanwhile, so no answer can be sent.
        }
        catch (Exception e)
        {
            if (e is not HttpListenerException) Log.Error(e); // else the client has gone
            http.Response.StatusCode = 500;
        }
        finally
        {
            Close(http.Response);
        }
    }

    /// <summary>
    /// Returns the secret that identifies a client. Other programs than the game send none; those on this machine are served as one
    /// client. Pages in a browser are not served: they cannot declare JSON without a CORS preflight request.
    /// </summary>
    private static string? FindClient(HttpListenerRequest request) => request.Headers[LocalFunction.ClientHeader] switch
    {
        { Length: 64 } secret => secret,
        null when request.IsLocal && request.ContentType?.StartsWith("application/json", StringComparison.OrdinalIgnoreCase) == true => "local",
        _ => null,
    };

    /// <exception cref="TimeoutException">The client sends so slowly that it probably only wants to block the connection.</exception>
    private async Task<string?> ReadInTime(HttpListenerRequest request)
    {
        if (request.ContentLength64 is >= 0 and <= LargeRequest) return await Read(request.InputStream).WaitAsync(BodyLimit);
        if (!await _large.WaitAsync(BodyLimit)) throw new TimeoutException();
        try
        {
            return await Read(request.InputStream).WaitAsync(BodyLimit);
        }
        finally
        {
            _large.Release();
        }
    }

    /// <summary>Reads a request to its end; otherwise the client would not receive the answer.</summary>
    /// <returns>Null if the request is too large.</returns>
    private static async Task<string?> Read(Stream input)
    {
        var body = new MemoryStream();
        var buffer = new byte[1 << 16];
        for (int count; (count = await input.ReadAsync(buffer)) > 0;)
            if (body.Length <= MaxRequest) body.Write(buffer, 0, count);
        return body.Length > MaxRequest ? null : Encoding.UTF8.GetString(body.GetBuffer(), 0, (int)body.Length);
    }

    /// <summary>Writes the answer with its length. Otherwise its end is a separate packet, which waits 40 ms for the client's acknowledgement.</summary>
    private static ValueTask Write(HttpListenerResponse response, byte[] answer)
    {
        response.ContentLength64 = answer.Length;
        return response.OutputStream.WriteAsync(answer);
    }

    private static void Close(HttpListenerResponse response)
    {
        try
        {
            response.Close();
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException or InvalidOperationException or IOException)
        {
            // The client has disconnected before the end.
        }
    }
}
