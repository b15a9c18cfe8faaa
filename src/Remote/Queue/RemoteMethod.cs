using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Remote.Serializer;

namespace QVX.Cloud.Shared.Remote;

/// <summary>A function of the back end that takes records and answers with records.</summary>
public interface IMethod
{
    /// <returns>Null where the back end has answered so.</returns>
    Task<TResult> Call<TCall, TResult>(TCall call);
}

public sealed class RemoteMethod(RemoteConnection connection, ITransport transport) : IMethod
{
    private readonly IMethodSerializer _serializer = RemoteProtocol.CreateRemoteSerializer();

    public async Task<TResult> Call<TCall, TResult>(TCall call)
    {
        // Before the call is queued, since the caller may change the record afterwards.
        var payload = _serializer.SerializeAsArray(call);
        var isIdempotent = connection.Functions.IsIdempotent(call);
        var (result, lastEvent) = await connection.Queue.Enqueue(async () =>
        {
            var answer = await transport.Call(payload, isIdempotent);
            return (Read<TResult>(answer.Payload), answer.LastEvent);
        });

        // A whole state already contains the events before it.
        if (lastEvent is { } number && result is not AggregateStateSnapshot) await connection.WaitForEvents(number);
        return result;
    }

    /// <summary>Deserializes an answer. If that fails, the answer is not logged, since it may contain secrets.</summary>
    private TResult Read<TResult>(byte[] payload)
    {
        try
        {
            if (payload.Length == 0) throw new InvalidDataException("The answer is empty.");
            return _serializer.Deserialize<TResult>(new MemoryStream(payload))!;
        }
        catch (Exception e)
        {
            Log.Error($"The answer of {payload.Length} bytes is not a valid {typeof(TResult).Name}.");
            throw new RemoteException($"Unable to deserialize remote message {e}", e);
        }
    }
}
