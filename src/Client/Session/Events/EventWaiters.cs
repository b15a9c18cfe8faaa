using QVX.Cloud.Shared.Aggregates;

namespace QVX;

/// <summary>Lets callers wait for events of a certain type.</summary>
internal sealed class EventWaiters
{
    private readonly List<Waiter> _waiters = [];

    private sealed record Waiter(Type EventType, string? CommandId, string? Address, Predicate<IAggregateEvent> IsExpected, TaskCompletionSource<IAggregateEvent> Source);

    /// <param name="commandId">Null for an event of any command.</param>
    /// <param name="address">Null for an event of any aggregate.</param>
    /// <param name="condition">Selects among these events; null for all.</param>
    public async Task<TEvent> WaitFor<TEvent>(string? commandId, string? address, CancellationToken cancellation, Predicate<TEvent>? condition = null) where TEvent : IAggregateEvent
    {
        var waiter = new Waiter(typeof(TEvent), commandId, address, evt => condition?.Invoke((TEvent)evt) != false, new(TaskCreationOptions.RunContinuationsAsynchronously));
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

    /// <summary>Cancels all waits, because no more events will arrive.</summary>
    public void Cancel()
    {
        foreach (var waiter in _waiters) waiter.Source.TrySetCanceled();
    }

    public void ReleaseWaiters(string? commandId, string? address, IAggregateEvent evt)
    {
        foreach (var waiter in _waiters)
            if (waiter.EventType == evt.GetType() && (waiter.CommandId ?? commandId) == commandId && (waiter.Address ?? address) == address && waiter.IsExpected(evt)) waiter.Source.TrySetResult(evt);
    }
}
