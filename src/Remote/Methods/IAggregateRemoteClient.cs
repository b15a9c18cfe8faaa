using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace QVX.Cloud.Shared.Remote;

/// <summary>The back end's copy of an aggregate.</summary>
public interface IAggregateRemoteClient
{
    /// <returns>Says whether the command was accepted; a refusal is no failure of the call.</returns>
    Task<CommandExecutionResult> Execute(AggregateCommandEnvelop commandEnvelop);

    Task<AggregateStateSnapshot> Load(string address);
}

public sealed class AggregateRemoteClient<T>(RemoteConnection connection, bool namesSession = true) : IAggregateRemoteClient
{
    private readonly IMethod _serverFunction = new RemoteMethod(connection, new AggregateTransport(connection, namesSession));

    public Task<CommandExecutionResult> Execute(AggregateCommandEnvelop commandEnvelop) =>
        _serverFunction.Call<AggregateCommandEnvelop, CommandExecutionResult>(commandEnvelop);

    public Task<AggregateStateSnapshot> Load(string address) =>
        _serverFunction.Call<AggregateLoadQuery<T>, AggregateStateSnapshot>(new() { AggregateAddress = address });
}
