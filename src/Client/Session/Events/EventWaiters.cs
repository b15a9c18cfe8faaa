using QVX.Cloud.Shared.Aggregates;

namespace QVX;

/// <summary>Who waits for an event of a certain type.</summary>
internal sealed class EventWaiters
{
    private readonly List<Waiter> _waiters = [];

    private sealed record Waiter(Type EventType, string? CommandId, TaskCompletionSource<IAggregateEvent> Source);

    /// <param name="commandId">Null for an event of any command.</param>
    public async Task<TEvent> WaitFor<TEvent>(string? commandId, CancellationToken cancellation) where TEvent : IAggregateEvent
    {
        var waiter = new Waiter(typeof(TEvent), commandId, new(TaskCreationOptions.RunContinuationsAsynchronously));
        _waiters.Add(waiter);
        using var end = cancellation.Register(() => waiter.Source.TrySetCanceled(cancellation));
        try
        {
            return (TEvent)await waiter.Source.Task;
        }
        finally
        {
            _waiters.Remove(waiter);
        }
    }

    /// <summary>Nothing will come any more.</summary>
    public void Cancel()
    {
        foreach (var waiter in _waiters) waiter.Source.TrySetCanceled();
    }

    public void ReleaseWaiters(string? commandId, IAggregateEvent evt)
    {
        foreach (var waiter in _waiters)
            if (waiter.EventType == evt.GetType() && (waiter.CommandId is null || waiter.CommandId == commandId)) waiter.Source.TrySetResult(evt);
    }
}
