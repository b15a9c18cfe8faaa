namespace QVX.Evenings;

/// <summary>
/// The thread pool, one thing at a time. It has a single thread, which stands still while anybody plays; what was begun on it ends
/// when the frame does that began it. So nothing ever runs beside anything else, and an evening repeats on any machine.
/// </summary>
internal static class Pool
{
    private static readonly Baton Opened = new(), Closed = new();

    public static void Close()
    {
        ThreadPool.GetMaxThreads(out var threads, out _);
        if (threads != 1) throw new InvalidOperationException("An evening needs a process of its own, with one thread in the pool.");
        ThreadPool.UnsafeQueueUserWorkItem(static _ => Stand(), null);
        Closed.Take();
    }

    /// <summary>Returns when nothing is left to do.</summary>
    public static void Run()
    {
        while (ThreadPool.PendingWorkItemCount > 0)
        {
            ThreadPool.UnsafeQueueUserWorkItem(static _ => Stand(), null); // behind all that waits
            Opened.Give();
            Closed.Take();
        }
    }

    private static void Stand()
    {
        Closed.Give();
        Opened.Take();
    }
}
