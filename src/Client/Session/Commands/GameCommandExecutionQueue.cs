using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;
using Vantra;

namespace QVX;

/// <summary>Executes commands that nobody waits for, each when the back end has answered the one before it.</summary>
/// <param name="execute">What a command needs is found when its turn has come.</param>
public sealed class GameCommandExecutionQueue(Func<IAggregateCommand<GameAggregate>, Task> execute)
{
    private readonly Queue<IAggregateCommand<GameAggregate>> _queue = [];
    private bool _isRunning;

    /// <summary>Completes when nothing waits any more.</summary>
    public Task Emptied { get; private set; } = Task.CompletedTask;

    public void Enqueue<TCommand>(TCommand command) where TCommand : IAggregateCommand<GameAggregate>
    {
        _queue.Enqueue(command);
        TriggerFflush();
    }

    /// <summary>Executes at once what still waits: the game ends.</summary>
    public void Flush()
    {
        while (_queue.TryDequeue(out var command)) Run(command).Forget();
    }

    private void TriggerFflush()
    {
        if (!_isRunning) Emptied = Drain();
    }

    private async Task Drain()
    {
        _isRunning = true; // a command may bring others with it
        while (_queue.TryDequeue(out var command)) await Run(command);
        _isRunning = false;
    }

    private async Task Run(IAggregateCommand<GameAggregate> command)
    {
        try
        {
            await execute(command);
        }
        catch (Exception e)
        {
            Log.Error(e); // those behind it go on
        }
    }
}
