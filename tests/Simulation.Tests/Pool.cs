namespace QVX.Simulation;

/// <summary>
/// The thread pool, one thing at a time. It has a single thread, which stands still while anybody plays; what was begun on it ends
/// when the frame does that began it. So nothing ever runs beside anything else, and an evening repeats on any machine.
/// </summary>
internal static class Pool
{
    private static readonly AutoResetEvent Released = new(false), Blocked = new(false);
    private static readonly Lock DrainLock = new();
    private static bool _isGameRunning;

    public static void Close()
    {
        ThreadPool.GetMaxThreads(out var threads, out _);
        if (threads != 1) throw new InvalidOperationException("An evening needs a process of its own, with one thread in the pool.");
        ThreadPool.UnsafeQueueUserWorkItem(static _ => Block(), null);
        Blocked.WaitOne();
    }

    /// <summary>Returns when nothing is left to do.</summary>
    public static void Run()
    {
        while (ThreadPool.PendingWorkItemCount > 0)
        {
            ThreadPool.UnsafeQueueUserWorkItem(static _ => Block(), null); // behind all that waits
            Released.Set();
            Blocked.WaitOne();
        }
    }

    public static void RunAfter(Action work)
    {
        _isGameRunning = true;
        try { work(); }
        finally
        {
            lock (DrainLock) _isGameRunning = false;
        }
        Run();
    }

    /// <summary>From now on, whoever plays on this thread and waits for the pool in the middle of a frame gets it, as screens do that load something.</summary>
    public static void ServeWhoWaits()
    {
        var gameThread = Thread.CurrentThread;
        new Thread(() =>
        {
            while (true)
            {
                Thread.Sleep(1);
                lock (DrainLock)
                    if (_isGameRunning && gameThread.ThreadState.HasFlag(ThreadState.WaitSleepJoin)) Run();
            }
        })
        { IsBackground = true }.Start();
    }

    private static void Block()
    {
        Blocked.Set();
        Released.WaitOne();
    }
}
