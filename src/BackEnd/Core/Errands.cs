namespace QVX.BackEnd;

/// <summary>Work that must be done, if not now (the disk may be full), then a little later. It must bear to be done again.</summary>
internal sealed class Errands(BackEndCore core)
{
    private static readonly TimeSpan NextTry = TimeSpan.FromSeconds(5);

    private readonly Lock _lock = new();
    private readonly List<(Action Work, DateTime Due)> _unfinished = [];

    public void Insist(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            Log.Error(e);
            lock (_lock) _unfinished.Add((work, core.Now + NextTry));
        }
    }

    /// <summary>Tries again what is due by then.</summary>
    public void Beat(DateTime now)
    {
        (Action Work, DateTime Due)[] due;
        lock (_lock)
        {
            due = [.. _unfinished.Where(entry => entry.Due <= now)];
            _unfinished.RemoveAll(due.Contains);
        }
        foreach (var (work, _) in due) Insist(work);
    }
}
