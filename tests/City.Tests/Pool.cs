namespace QVX.Evenings;

/// <summary>
/// The thread pool, one thing at a time. It has a single thread, which stands still while anybody plays; what was begun on it ends
/// when the frame does that began it. So nothing ever runs beside anything else, and an evening repeats on any machine.
/// </summary>
internal static class Pool
{
    private static readonly AutoResetEvent Opened = new(false), Closed = new(false);
    private static readonly Lock Serving = new();
    private static bool _isPlaying;

    public static void Close()
    {
        ThreadPool.GetMaxThreads(out var threads, out _);
        if (threads != 1) throw new InvalidOperationException("An evening needs a process of its own, with one thread in the pool.");
        ThreadPool.UnsafeQueueUserWorkItem(static _ => Stand(), null);
        Closed.WaitOne();
    }

    /// <summary>Returns when nothing is left to do.</summary>
    public static void Run()
    {
        while (ThreadPool.PendingWorkItemCount > 0)
        {
            ThreadPool.UnsafeQueueUserWorkItem(static _ => Stand(), null); // behind all that waits
            Opened.Set();
            Closed.WaitOne();
        }
    }

    public static void RunAfter(Action play)
    {
        _isPlaying = true;
        try { play(); }
        finally
        {
            lock (Serving) _isPlaying = false;
        }
        Run();
    }

    /// <summary>From now on, whoever plays on this thread and waits for the pool in the middle of a frame gets it, as screens do that load something.</summary>
    public static void ServeWhoWaits()
    {
        var player = Thread.CurrentThread;
        new Thread(() =>
        {
            while (true)
            {
                Thread.Sleep(1);
                lock (Serving)
                    if (_isPlaying && player.ThreadState.HasFlag(ThreadState.WaitSleepJoin)) Run();
            }
        })
        { IsBackground = true }.Start();
    }

    private static void Stand()
    {
        Closed.Set();
        Opened.WaitOne();
    }
}
