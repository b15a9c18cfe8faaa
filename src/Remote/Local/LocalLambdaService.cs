using System.Collections.Concurrent;
using System.Net;
using System.Text;
using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Remote.Local;

/// <summary>Answers the requests of <see cref="LocalLambdaClient"/>, however they arrive.</summary>
/// <param name="open">Creates a link for each call of a client, who is identified by the secret of the connection.</param>
/// <param name="content">See <see cref="LocalLink.Content"/>.</param>
public sealed class LocalLambdaService(Func<string, IBackEndLink> open, string content)
{
    private const int KeptAbandoned = 4096;

    /// <summary>All that is stored about clients. Only signed-in players can open a queue, so strangers use no memory.</summary>
    private readonly ConcurrentDictionary<(string Client, string Name), ClientQueue> _queues = [];

    /// <summary>Requests that their clients no longer wait for. See <see cref="LocalLambdaInvokeRequest"/>.</summary>
    private readonly Queue<Guid> _abandoned = [];

    /// <summary>Answers a request. Without a body, the status says why.</summary>
    public async Task<(HttpStatusCode Status, byte[]? Body)> Answer(string client, string text)
    {
        try
        {
            var body = await Process(client, text);
            return (body is null ? HttpStatusCode.Gone : HttpStatusCode.OK, body);
        }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            return (HttpStatusCode.BadRequest, null);
        }
        catch (UnauthorizedAccessException)
        {
            return (HttpStatusCode.Forbidden, null);
        }
    }

    /// <returns>Null if the client no longer waits for the response.</returns>
    private async Task<byte[]?> Process(string client, string text)
    {
        var request = JsonConvert.DeserializeObject<LocalLambdaInvokeRequest>(text);
        if (request?.FunctionName is null || request.Payload is null) throw new JsonSerializationException("The request lacks FunctionName or Payload.");
        if (IsAbandoned(request)) return null;

        var link = open(client);
        var answer = request.FunctionName switch
        {
            LocalFunction.About => Plain(new LocalAbout(link.AppVersion, [.. link.RaceServerRegions], content, link.ChecksRaces, link.SignInPage is not null)),
            LocalFunction.Receive or LocalFunction.Delete => Plain(await Use(client, link, Read<LocalQueueRequest>(request.Payload))),
            _ => await link.Functions.Invoke(request.FunctionName, request.LambdaContext ?? "", request.Payload),
        };
        var response = new LocalLambdaInvokeResponse(answer.Payload, answer.FunctionError, answer.LastEvent);
        return Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(response));
    }

    private bool IsAbandoned(LocalLambdaInvokeRequest request)
    {
        lock (_abandoned)
        {
            foreach (var id in request.Abandoned ?? []) _abandoned.Enqueue(id);
            while (_abandoned.Count > KeptAbandoned) _abandoned.Dequeue();
            return request.Id is { } own && _abandoned.Contains(own);
        }
    }

    /// <summary>Receives messages from a queue or, if the request names a message, deletes it.</summary>
    private async Task<object?> Use(string client, IBackEndLink link, LocalQueueRequest request)
    {
        var queue = _queues.GetOrAdd((client, request.Queue), _ => new(link.OpenQueue(request.Queue)));
        if (request.Message is null) return await queue.Receive(request.Id);
        await queue.Messages.Delete(request.Message);
        return null;
    }

    private static T Read<T>(byte[] payload) =>
        JsonConvert.DeserializeObject<T>(Encoding.UTF8.GetString(payload)) ?? throw new JsonSerializationException("The payload is empty.");

    private static FunctionAnswer Plain(object? value) => new(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(value)));

    private sealed class ClientQueue(IMessageQueue messages)
    {
        private readonly Lock _lock = new();
        private (Guid? Id, Task<IReadOnlyList<QueuedMessage>> Messages) _last = (null, Task.FromResult<IReadOnlyList<QueuedMessage>>([]));

        public IMessageQueue Messages => messages;

        /// <summary>
        /// Returns the next messages or, for a retry, those of the last request: the queue would deliver them again much later. If there
        /// were none, the retry counts as a new request, so that the player stays online.
        /// </summary>
        public Task<IReadOnlyList<QueuedMessage>> Receive(Guid? id)
        {
            lock (_lock)
            {
                if (id is null || id != _last.Id || _last.Messages is { IsFaulted: true } or { IsCompletedSuccessfully: true, Result: [] }) _last = (id, messages.Receive());
                return _last.Messages;
            }
        }
    }
}
