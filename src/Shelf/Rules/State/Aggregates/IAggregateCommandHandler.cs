namespace QVX.Cloud.Shared.Aggregates.Commands;

/// <summary>Serves one type of command where the aggregate itself has no executor for it: in the back end.</summary>
public interface IAggregateCommandHandler<TCommand> where TCommand : IAggregateCommand
{
    Task<IAggregateEvent> Handle(string aggregateAddress, string commandId, TCommand command, CancellationToken cancellationToken);
}
