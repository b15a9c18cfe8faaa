using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Remote.Local;

/// <summary>Connects a client to a back end in another process, on this machine or near it.</summary>
public sealed class LocalLink : IBackEndLink, IDisposable
{
    public const string OtherContent = "The server has a different version of the game's content. Build the game and the server from the same commit.";

    private const string AddressVariable = "LOCAL_SERVER_URL";

    /// <summary>
    /// How long a request for events may take. The server responds within a second; if the connection has died unnoticed, a player in a
    /// duel cannot wait much longer. It may also just be slow, so the next request has twice as much time.
    /// </summary>
    public static readonly TimeSpan QueueTimeLimit = TimeSpan.FromSeconds(5);

    private readonly LocalLambdaClient _client;
    private readonly LocalAbout _about;
    private readonly TimeProvider _time;

    /// <summary>By name. A player who signs in again continues the last request, which may have taken events that the game has not received.</summary>
    private readonly ConcurrentDictionary<string, Queue> _queues = [];

    private TimeSpan _queueTimeLimit = QueueTimeLimit;

    private LocalLink(LocalLambdaClient client, LocalAbout about, Uri server, TimeProvider time) =>
        (_client, _about, SignInPage, _time) = (client, about, about.HasPublisher ? new(server, "oauth2/authorize") : null, time);

    public Version AppVersion => _about.AppVersion;
    public IReadOnlyList<string> RaceServerRegions => _about.RaceServerRegions;
    public bool ChecksRaces => _about.ChecksRaces;
    public Uri? SignInPage { get; }
    public IFunctionInvoker Functions => _client;

    public TimeSpan TimeLimit => _client.TimeLimit;

    /// <summary>The hash of the game's content, which differs between versions.</summary>
    public string Content => _about.Content;

    /// <summary>Returns the <see cref="Content"/> hash of a balance package.</summary>
    public static string ComputeContentHash(ReadOnlySpan<byte> balance) => Convert.ToHexString(SHA256.HashData(balance));

    /// <summary>The server that the environment names; null for none.</summary>
    public static Uri? ServerAddress => Environment.GetEnvironmentVariable(AddressVariable) is { Length: > 0 } address ? Check(address) : null;

    /// <param name="network">See <see cref="LocalLambdaClient"/>.</param>
    /// <exception cref="TimeoutException">The server accepts the request but does not answer.</exception>
    public static async Task<LocalLink> Connect(Uri server, CancellationToken cancellation = default, TimeProvider? time = null, HttpMessageHandler? network = null)
    {
        var client = new LocalLambdaClient(server, network);
        time ??= TimeProvider.System;
        try
        {
            return new LocalLink(client, await client.Ask<LocalAbout>(LocalFunction.About, null, cancellation).WaitAsync(IBackEndLink.DefaultTimeLimit, time, cancellation), server, time);
        }
        catch
        {
            client.Dispose();
            throw;
        }
    }

    public async Task CheckContent()
    {
        using var timeout = new CancellationTokenSource(QueueTimeLimit, _time);
        var about = await _client.Ask<LocalAbout>(LocalFunction.About, null, timeout.Token).TryExecute();
        // Without an answer, the player's own calls go on: they are repeated on a bad connection.
        if (about.IsSuccess && about.Result!.Content != Content) throw new RemoteException(OtherContent);
    }

    /// <summary>Opens an event queue. Its requests bypass the queue of calls, which would otherwise wait for each of them.</summary>
    public IMessageQueue OpenQueue(string name)
    {
        var queue = _queues.GetOrAdd(name, _ => new(this, name));
        // The server opens it at the first request of any kind, and keeps no earlier events.
        _ = queue.Delete(new QueuedMessage("", "")).TryExecute();
        return queue;
    }

    public void Dispose() => _client.Dispose();

    /// <summary>Validates a server's address. Sign-in secrets are sent there, so it must be on this machine or contain the server's secret path.</summary>
    public static Uri Check(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var server) && server.Scheme is "http" or "https"
            && (server.IsLoopback || server.AbsolutePath.Length > 16)
            ? server
            : throw new ArgumentException(
                $"{AddressVariable} is \"{address}\". It must be an address on this machine, or the complete address that the server has printed.");

    /// <summary>Sends a request, with a timeout: a connection that dies unnoticed, for example while this machine sleeps, never answers.</summary>
    private async Task<T> AskQueue<T>(string function, LocalQueueRequest request, CancellationToken cancellation)
    {
        using var timeout = new CancellationTokenSource(_queueTimeLimit, _time);
        using var either = CancellationTokenSource.CreateLinkedTokenSource(cancellation, timeout.Token);
        try
        {
            return await _client.Ask<T>(function, request, either.Token);
        }
        catch (OperationCanceledException) when (timeout.IsCancellationRequested)
        {
            _queueTimeLimit = 2 * QueueTimeLimit;
            throw;
        }
    }

    private sealed class Queue(LocalLink link, string name) : IMessageQueue
    {
        /// <summary>The id of the next request; after a lost response, that of the last one.</summary>
        private Guid _request = Guid.NewGuid();

        public async Task<IReadOnlyList<QueuedMessage>> Receive(CancellationToken cancellation = default)
        {
            var begun = link._time.GetTimestamp();
            var messages = await link.AskQueue<List<QueuedMessage>>(LocalFunction.Receive, new(name, Id: _request), cancellation);
            _request = Guid.NewGuid();
            if (link._time.GetElapsedTime(begun) < QueueTimeLimit) link._queueTimeLimit = QueueTimeLimit;
            return messages;
        }

        public Task Delete(QueuedMessage message) => link.AskQueue<object>(LocalFunction.Delete, new(name, message), default);
    }
}

file static class LocalLambdaClientExtensions
{
    public static async Task<T> Ask<T>(this LocalLambdaClient client, string function, object? request, CancellationToken cancellation)
    {
        var answer = await client.Invoke(function, "", Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(request)), cancellation);
        var text = Encoding.UTF8.GetString(answer.Payload);
        return answer.FunctionError is null ? JsonConvert.DeserializeObject<T>(text)! : throw new RemoteException($"{function}: {text}");
    }
}
