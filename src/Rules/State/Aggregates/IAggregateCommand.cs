using QVX.Serialization;

namespace QVX.Cloud.Shared.Aggregates.Commands;

/// <summary>A request to change an aggregate.</summary>
public interface IAggregateCommand : IBinarySerializable;

/// <summary>Names the aggregate that the command is for.</summary>
public interface IAggregateCommand<TAggregate> : IAggregateCommand;

/// <summary>Runs a command on the aggregate that its envelope addresses.</summary>
public interface ICommandsExecutor
{
    Task Execute(AggregateCommandEnvelop envelop, CancellationToken cancellationToken);
}
