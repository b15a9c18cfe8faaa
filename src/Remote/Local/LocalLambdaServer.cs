using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Newtonsoft.Json;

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

    /// <summary>All that is stored about clients. Only signed-in players can open a queue, so strangers use no memory.</summary>
    private readonly ConcurrentDictionary<(string Client, string Name), ClientQueue> _queues = [];

    private readonly Func<string, IBackEndLink> _open;
    private readonly string _content;

    /// <param name="address">With a slash at its end.</param>
    /// <param name="open">Creates a link for each call of a client, who is identified by the secret of the connection.</param>
    /// <param name="content">See <see cref="LocalLink.Content"/>.</param>
    public LocalLambdaServer(Uri address, Func<string, IBackEndLink> open, string content)
    {
        (_open, _content) = (open, content);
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
            else await Write(http.Response, await Answer(client, text));
        }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            http.Response.StatusCode = 400;
        }
        catch (UnauthorizedAccessException)
        {
            http.Response.StatusCode = 403;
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

    private async Task<byte[]> Answer(string client, string text)
    {
        var request = JsonConvert.DeserializeObject<LocalLambdaInvokeRequest>(text);
        if (request?.FunctionName is null || request.Payload is null) throw new JsonSerializationException("The request lacks FunctionName or Payload.");

        var link = _open(client);
        var answer = request.FunctionName switch
        {
            LocalFunction.About => Plain(new LocalAbout(link.AppVersion, [.. link.RaceServerRegions], _content, link.ChecksRaces, link.SignInPage is not null)),
            LocalFunction.Receive or LocalFunction.Delete => Plain(await Use(client, link, Read<LocalQueueRequest>(request.Payload))),
            _ => await link.Functions.Invoke(request.FunctionName, request.LambdaContext ?? "", request.Payload),
        };
        var response = new LocalLambdaInvokeResponse(answer.Payload, answer.FunctionError, answer.LastEvent);
        return Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(response));
    }

    /// <summary>Receives messages from a queue or, if the request names a message, deletes it.</summary>
    private async Task<object?> Use(string client, IBackEndLink link, LocalQueueRequest request)
    {
        var queue = _queues.GetOrAdd((client, request.Queue), _ => new(link.OpenQueue(request.Queue)));
        if (request.Message is null) return await queue.Receive(request.Id);
        await queue.Messages.Delete(request.Message);
        return null;
    }

    /// <summary>Writes the answer with its length. Otherwise its end is a separate packet, which waits 40 ms for the client's acknowledgement.</summary>
    private static ValueTask Write(HttpListenerResponse response, byte[] answer)
    {
        response.ContentLength64 = answer.Length;
        return response.OutputStream.WriteAsync(answer);
    }

    private static T Read<T>(byte[] payload) =>
        JsonConvert.DeserializeObject<T>(Encoding.UTF8.GetString(payload)) ?? throw new JsonSerializationException("The payload is empty.");

    private static FunctionAnswer Plain(object? value) => new(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(value)));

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

    private sealed class ClientQueue(IMessageQueue messages)
    {
        private const int KeptIds = 64;

        private readonly Lock _lock = new();

        /// <summary>The ids of former requests. One of them may arrive again late, over a connection that was silent, and would take messages with it.</summary>
        private readonly Queue<Guid> _former = [];

        private (Guid? Id, Task<IReadOnlyList<QueuedMessage>> Messages) _last = (null, Task.FromResult<IReadOnlyList<QueuedMessage>>([]));

        public IMessageQueue Messages => messages;

        /// <summary>Returns the next messages or, for a retry, those of the last request: the queue would deliver them again much later.</summary>
        public Task<IReadOnlyList<QueuedMessage>> Receive(Guid? id)
        {
            lock (_lock)
            {
                if (id is { } known && _former.Contains(known)) return Task.FromResult<IReadOnlyList<QueuedMessage>>([]);
                if (_last.Id is { } last && last != id) _former.Enqueue(last);
                if (_former.Count > KeptIds) _former.Dequeue();
                if (id is null || id != _last.Id || _last.Messages.IsFaulted) _last = (id, messages.Receive());
                return _last.Messages;
            }
        }
    }
}
