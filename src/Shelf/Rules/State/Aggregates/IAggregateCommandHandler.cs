namespace QVX.Cloud.Shared.Aggregates.Commands;

/// <summary>Handles a type of command in the back end, where the aggregate itself has no executor for it.</summary>
public interface IAggregateCommandHandler<TCommand> where TCommand : IAggregateCommand
{
    Task<IAggregateEvent> Handle(string aggregateAddress, string commandId, TCommand command, CancellationToken cancellationToken);
}
