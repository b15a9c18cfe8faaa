using Newtonsoft.Json;
using QVX.Cloud.Shared.Remote.Serializer;

namespace QVX.Cloud.Shared.Remote;

/// <summary>Calls one function on behalf of one caller.</summary>
public interface ITransport
{
    /// <param name="isIdempotent">Whether the call can be sent again if its answer may have been lost. One that was never received always can.</param>
    /// <returns>The answer of a function that succeeded.</returns>
    Task<FunctionAnswer> Call(ReadOnlyMemory<byte> payload, bool isIdempotent);
}

public abstract class LambdaTransportBase(RemoteConnection connection, string functionName) : ITransport
{
    /// <summary>After a broken connection.</summary>
    private static readonly TimeSpan[] RetryDelays = [TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(2), TimeSpan.FromSeconds(4)];

    protected abstract CallContext ClientContext { get; }

    public async Task<FunctionAnswer> Call(ReadOnlyMemory<byte> payload, bool isIdempotent)
    {
        try
        {
            var answer = await Invoke(payload, isIdempotent);
            // A back end that does not know the player has executed nothing, so any call can be sent again.
            for (var attempt = 0; IsSignedOut(answer) && connection.SignInAgain is not null && attempt < RetryDelays.Length; attempt++)
            {
                if (await connection.TrySignInAgain()) answer = await Invoke(payload, isIdempotent);
                else await Task.Delay(RetryDelays[attempt], connection.Time);
            }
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

    /// <summary>
    /// Sends a call until it is answered or the time is over. An idempotent call is sent again on a new connection after a third of the
    /// time, because a connection may die unnoticed.
    /// </summary>
    private async Task<FunctionAnswer> Invoke(ReadOnlyMemory<byte> payload, bool isIdempotent)
    {
        var isFirst = isIdempotent;
        for (var attempt = 0; ; attempt++)
        {
            using var limit = new CancellationTokenSource(GetTimeLimit(isIdempotent, isFirst), connection.Time);
            try
            {
                return await connection.Functions.Invoke(functionName, ClientContext.ToJson(), payload, limit.Token).WaitAsync(limit.Token);
            }
            catch (OperationCanceledException) when (limit.IsCancellationRequested && isFirst)
            {
                isFirst = false;
            }
            catch (OperationCanceledException) when (limit.IsCancellationRequested)
            {
                throw new TimeoutException($"The back end's function {functionName} did not answer within {connection.TimeLimit.TotalSeconds} s.");
            }
            catch (HttpRequestException e) when (e.StatusCode is null && attempt < RetryDelays.Length && (isIdempotent || WasNeverReceived(e)))
            {
                await Task.Delay(RetryDelays[attempt], connection.Time);
            }
        }
    }

    private TimeSpan GetTimeLimit(bool isIdempotent, bool isFirst) => isIdempotent ? connection.TimeLimit * (isFirst ? 1 : 2) / 3 : connection.TimeLimit;

    private static bool WasNeverReceived(HttpRequestException error) =>
        error.HttpRequestError is HttpRequestError.ConnectionError or HttpRequestError.NameResolutionError;

    private static bool IsSignedOut(FunctionAnswer answer) => answer.FunctionError == FunctionAnswer.Refused && ReadError(answer.Payload)?.ErrorType == FunctionAnswer.SignedOut;

    private static void EnsureSuccessInvocation(FunctionAnswer answer)
    {
        if (string.IsNullOrEmpty(answer.FunctionError)) return;
        var isRefused = answer.FunctionError == FunctionAnswer.Refused;
        if (!isRefused) Log.Error($"Lambda FunctionError: {answer.FunctionError}");
        var error = ReadError(answer.Payload) ?? new LambdaError(answer.FunctionError, "the answer has no error document");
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

/// <summary>Calls on behalf of a player, or of none if the id is empty.</summary>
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

/// <summary>Calls on behalf of this session. The player is named in the call itself.</summary>
public sealed class AggregateTransport(RemoteConnection connection, bool namesSession = true) : LambdaTransportBase(connection, BackEndFunction.Aggregate)
{
    protected override CallContext ClientContext { get; } = new() { SessionId = namesSession ? connection.SessionId : null };
}
