using System.Net.Sockets;
using Newtonsoft.Json;
using QVX.Cloud.Shared.Remote.Serializer;

namespace QVX.Cloud.Shared.Remote;

/// <summary>Whether a call is sent again when its connection broke. One that nobody has heard always is.</summary>
public enum Repetition
{
    /// <summary>The back end may have done it already, and would do it twice.</summary>
    Never,

    /// <summary>Once, when the other side has hardly read it.</summary>
    Once,

    /// <summary>The back end does it once, however often it comes.</summary>
    Always,
}

/// <summary>Calls one function in one caller's name.</summary>
public interface ITransport
{
    /// <returns>The answer of a function that succeeded.</returns>
    Task<FunctionAnswer> Call(ReadOnlyMemory<byte> payload, Repetition repetition);
}

public abstract class LambdaTransportBase(RemoteConnection connection, string functionName) : ITransport
{
    /// <summary>After a broken connection.</summary>
    private static readonly TimeSpan[] Pauses = [TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(2), TimeSpan.FromSeconds(4)];

    protected abstract CallContext ClientContext { get; }

    public async Task<FunctionAnswer> Call(ReadOnlyMemory<byte> payload, Repetition repetition)
    {
        try
        {
            var answer = await Invoke(payload, repetition);
            if (IsSignedOut(answer) && await connection.TrySignInAgain()) answer = await Invoke(payload, repetition);
            EnsureSuccessInvocation(answer);
            return answer;
        }
        catch (LambdaRemoteException e) when (e.IsRefused)
        {
            throw;
        }
        catch (Exception e)
        {
            Log.Error($"Lambda Call FunctionError: {e}");
            connection.Failed(e);
            throw;
        }
    }

    private async Task<FunctionAnswer> Invoke(ReadOnlyMemory<byte> payload, Repetition repetition)
    {
        for (var attempt = 0; ; attempt++)
        {
            using var limit = new CancellationTokenSource(connection.TimeLimit, connection.Time);
            try
            {
                return await connection.Functions.Invoke(functionName, ClientContext.ToJson(), payload, limit.Token).WaitAsync(limit.Token);
            }
            catch (OperationCanceledException) when (limit.IsCancellationRequested)
            {
                throw new TimeoutException($"The back end's function {functionName} has not answered for {connection.TimeLimit.TotalSeconds} s.");
            }
            catch (HttpRequestException e) when (e.StatusCode is null && attempt < CountTries(e, repetition))
            {
                await Task.Delay(Pauses[attempt], connection.Time);
            }
        }
    }

    private static int CountTries(HttpRequestException error, Repetition repetition) => error.HttpRequestError switch
    {
        HttpRequestError.ConnectionError => Pauses.Length, // nobody has heard the call
        _ when repetition == Repetition.Always => Pauses.Length,
        _ when repetition == Repetition.Never => 0,
        HttpRequestError.ResponseEnded => 1, // the other side closed an idle connection just when it was used
        _ when error.InnerException?.InnerException is SocketException { SocketErrorCode: SocketError.ConnectionReset } => 1, // and before it had read the call
        _ => 0,
    };

    private static bool IsSignedOut(FunctionAnswer answer) => answer.FunctionError == FunctionAnswer.Refused && ReadError(answer.Payload)?.ErrorType == FunctionAnswer.SignedOut;

    private static void EnsureSuccessInvocation(FunctionAnswer answer)
    {
        if (string.IsNullOrEmpty(answer.FunctionError)) return;
        var isRefused = answer.FunctionError == FunctionAnswer.Refused;
        if (!isRefused) Log.Error($"Lambda FunctionError: {answer.FunctionError}");
        var error = ReadError(answer.Payload) ?? new LambdaError(answer.FunctionError, "without an error document");
        throw new LambdaRemoteException(error) { IsRefused = isRefused };
    }

    private static LambdaError? ReadError(byte[] payload)
    {
        try
        {
            return new JsonMethodSerializer().Deserialize<LambdaError>(new MemoryStream(payload));
        }
        catch (JsonException)
        {
            return null;
        }
    }
}

/// <summary>Calls in the name of a player, or of none: then his id is empty.</summary>
public sealed class LambdaTransportClient : LambdaTransportBase
{
    private LambdaTransportClient(RemoteConnection connection, string functionName, string playerId) : base(connection, functionName) =>
        ClientContext = new CallContext { PlayerId = playerId };

    protected override CallContext ClientContext { get; }

    public static ITransport CreateForServer(RemoteConnection connection, string playerId) =>
        new LambdaTransportClient(connection, BackEndFunction.Server, playerId);

    public static ITransport CreateForAuth(RemoteConnection connection, string playerId) =>
        new LambdaTransportClient(connection, BackEndFunction.Auth, playerId);

    public static ITransport CreateForYkServices(RemoteConnection connection, string playerId) =>
        new LambdaTransportClient(connection, BackEndFunction.Services, playerId);
}

/// <summary>Calls in the name of this run of the game. Whom they concern stands in the record.</summary>
public sealed class AggregateTransport(RemoteConnection connection) : LambdaTransportBase(connection, BackEndFunction.Aggregate)
{
    protected override CallContext ClientContext { get; } = new() { SessionId = connection.SessionId };
}
