namespace QVX.Tests;

/// <summary>Lets a test end delays, which it identifies by their length.</summary>
internal sealed class ManualDelays : TimeProvider
{
    private readonly Lock _gate = new();
    private readonly List<Wait> _waits = [];

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var wait = new Wait(this, () => callback(state), dueTime);
        lock (_gate) _waits.Add(wait);
        return wait;
    }

    /// <summary>Ends the latest delay of this length as soon as there is one.</summary>
    public async Task End(TimeSpan length)
    {
        Wait? wait;
        while ((wait = Find(length)) is null) await Task.Yield();
        wait.Dispose();
        wait.Ring();
    }

    private Wait? Find(TimeSpan length)
    {
        lock (_gate) return _waits.FindLast(wait => wait.Length == length);
    }

    private sealed class Wait(ManualDelays time, Action ring, TimeSpan length) : ITimer
    {
        public TimeSpan Length { get; private set; } = length;
        public Action Ring { get; } = ring;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            Length = dueTime;
            return true;
        }

        public void Dispose()
        {
            lock (time._gate) time._waits.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
