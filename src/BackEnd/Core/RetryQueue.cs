namespace QVX.BackEnd;

/// <summary>Runs work and retries it every few seconds until it succeeds, for example after the disk was full. The work must be idempotent.</summary>
internal sealed class RetryQueue(BackEndCore core)
{
    private static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(5);

    private readonly Lock _lock = new();
    private readonly List<(Action Work, DateTime Due)> _failed = [];

    public void Run(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            Log.Error(e);
            lock (_lock) _failed.Add((work, core.Now + RetryDelay));
        }
    }

    /// <summary>Retries the work that is due.</summary>
    public void Tick(DateTime now)
    {
        (Action Work, DateTime Due)[] due;
        lock (_lock)
        {
            due = [.. _failed.Where(entry => entry.Due <= now)];
            _failed.RemoveAll(due.Contains);
        }
        foreach (var (work, _) in due) Run(work);
    }
}
