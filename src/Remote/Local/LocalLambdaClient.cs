using System.Collections.Concurrent;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Security.Cryptography;
using Newtonsoft.Json;

namespace QVX.Cloud.Shared.Remote.Local;

/// <summary>Calls the functions of a back end in another process.</summary>
public sealed class LocalLambdaClient : IFunctionInvoker, IDisposable
{
    /// <summary>Well below the 15 s after which the server closes idle connections: a call on one that is just being closed gets no answer.</summary>
    private static readonly TimeSpan Idle = TimeSpan.FromSeconds(5);

    /// <summary>Keeps requests small after an outage of hours. The next ones name the others.</summary>
    private const int MaxAbandoned = 500;

    private readonly HttpClient _http;

    /// <summary>
    /// Requests without a response, and tokens that are cancelled once the caller no longer waits. The network may still deliver such a
    /// request when the player has seen an error and decided again, so the next request tells the server to ignore it.
    /// </summary>
    private readonly ConcurrentDictionary<Guid, CancellationToken> _unanswered = [];

    /// <param name="network">Carries the requests; null for the real network.</param>
    public LocalLambdaClient(Uri server, HttpMessageHandler? network = null)
    {
        TimeLimit = server.IsLoopback ? TimeSpan.FromHours(23) : IBackEndLink.DefaultTimeLimit;
        // Callers set their own timeouts.
        _http = new HttpClient(network ?? new SocketsHttpHandler { PooledConnectionIdleTimeout = Idle }) { BaseAddress = server, Timeout = Timeout.InfiniteTimeSpan };
        _http.DefaultRequestHeaders.Add(LocalFunction.ClientHeader, RandomNumberGenerator.GetHexString(64));
    }

    /// <summary>
    /// After which callers give up. Very long only for a server on this machine, which may be paused in a debugger: another machine may
    /// fall asleep, and its connections never end.
    /// </summary>
    public TimeSpan TimeLimit { get; }

    public async Task<FunctionAnswer> Invoke(string function, string context, ReadOnlyMemory<byte> payload, CancellationToken cancellation = default)
    {
        Guid[] abandoned = [.. _unanswered.Where(static request => request.Value.IsCancellationRequested).Select(static request => request.Key).Take(MaxAbandoned)];
        var id = Guid.NewGuid();
        _unanswered[id] = cancellation;
        var text = JsonConvert.SerializeObject(new LocalLambdaInvokeRequest(function, payload.ToArray(), context, id, abandoned));
        using var body = new StringContent(text, new MediaTypeHeaderValue("application/json", "utf-8"));
        using var response = await Post(body, id, cancellation);
        foreach (var known in abandoned) _unanswered.TryRemove(known, out _);
        // For a moment, a server that is shutting down answers with 404. It has not read the call, so it can be sent again.
        if (response.StatusCode == HttpStatusCode.NotFound) throw new HttpRequestException(HttpRequestError.ConnectionError, "There is no server at this address.");
        LocalLambdaInvokeResponse? answer = null;
        try
        {
            answer = JsonConvert.DeserializeObject<LocalLambdaInvokeResponse>(await response.Content.ReadAsStringAsync(cancellation));
        }
        catch (JsonException) when (!response.IsSuccessStatusCode) { } // the status says more
        // The payload counts before the status: many servers answer with 500 when a function fails, and put its error into the payload.
        if (answer?.Payload is { } result) return new FunctionAnswer(result, answer.FunctionError, answer.LastEvent);
        response.EnsureSuccessStatusCode();
        // A server that stops while it answers sends an empty response. As after a broken connection, the call may have been executed.
        throw new HttpRequestException(HttpRequestError.InvalidResponse, "The local server's answer has no payload.");
    }

    public void Dispose() => _http.Dispose();

    private async Task<HttpResponseMessage> Post(HttpContent body, Guid id, CancellationToken cancellation)
    {
        try
        {
            var response = await _http.PostAsync("lambda", body, cancellation);
            _unanswered.TryRemove(id, out _);
            return response;
        }
        catch (SocketException e)
        {
            _unanswered.TryRemove(id, out _);
            throw new HttpRequestException(HttpRequestError.ConnectionError, e.Message, e); // closed while it was being opened: HttpClient does not wrap this error
        }
        catch
        {
            _unanswered[id] = new(canceled: true);
            throw;
        }
    }
}
