namespace QVX.Simulation;

/// <summary>
/// Makes the thread pool deterministic. Its only thread is blocked while a game runs, and work that a frame has queued is completed
/// when that frame ends. So nothing ever runs concurrently, and a run repeats exactly on any machine.
/// </summary>
internal static class DeterministicThreadPool
{
    private static readonly AutoResetEvent Released = new(false), Blocked = new(false);
    private static readonly Lock DrainLock = new();
    private static bool _isGameRunning;

    public static void Close()
    {
        ThreadPool.GetMaxThreads(out var threads, out _);
        if (threads != 1) throw new InvalidOperationException("A simulation needs a process of its own, with one thread in the pool.");
        ThreadPool.UnsafeQueueUserWorkItem(static _ => Block(), null);
        Blocked.WaitOne();
    }

    /// <summary>Runs the queued work until none is left.</summary>
    public static void Run()
    {
        while (ThreadPool.PendingWorkItemCount > 0)
        {
            ThreadPool.UnsafeQueueUserWorkItem(static _ => Block(), null); // queued behind all pending work
            Released.Set();
            Blocked.WaitOne();
        }
    }

    public static void RunWithQueuedWork(Action work)
    {
        _isGameRunning = true;
        try { work(); }
        finally
        {
            lock (DrainLock) _isGameRunning = false;
        }
        Run();
    }

    /// <summary>From now on, also runs queued work when the calling thread waits for it in the middle of a frame, as screens do while loading.</summary>
    public static void RunQueuedWorkWhenBlocked()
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
