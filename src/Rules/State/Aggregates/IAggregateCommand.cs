using QVX.Serialization;

namespace QVX.Cloud.Shared.Aggregates.Commands;

/// <summary>A record that asks an aggregate for a change.</summary>
public interface IAggregateCommand : IBinarySerializable;

/// <summary>Names the aggregate that the command is for.</summary>
public interface IAggregateCommand<TAggregate> : IAggregateCommand;

/// <summary>Runs a command on the aggregate that its envelope addresses.</summary>
public interface ICommandsExecutor
{
    Task Execute(AggregateCommandEnvelop envelop, CancellationToken cancellationToken);
}

/// <summary>Serves one type of command where the aggregate itself has no executor for it: in the back end.</summary>
public interface IAggregateCommandHandler<TCommand> where TCommand : IAggregateCommand
{
    Task<IAggregateEvent> Handle(string aggregateAddress, string commandId, TCommand command, CancellationToken cancellationToken);
}
