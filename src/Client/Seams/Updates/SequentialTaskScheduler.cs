namespace QVX;

/// <summary>Runs tasks on the thread pool, one at a time and in order.</summary>
public sealed class SequentialTaskScheduler : TaskScheduler
{
    private readonly Queue<Task> _tasks = new();
    private readonly Lock _tasksLock = new();
    private bool _isExecuting;

    public override int MaximumConcurrencyLevel => 1;

    protected override void QueueTask(Task task)
    {
        lock (_tasksLock) _tasks.Enqueue(task);
        NotifyThreadPoolIfNecessary();
    }

    private void NotifyThreadPoolIfNecessary()
    {
        lock (_tasksLock)
        {
            if (_isExecuting || _tasks.Count == 0) return;
            _isExecuting = true;
        }
        ThreadPool.UnsafeQueueUserWorkItem(static scheduler => scheduler.Drain(), this, preferLocal: false);
    }

    /// <summary>Refuses: a task that is being awaited must not overtake the others.</summary>
    protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => false;

    protected override IEnumerable<Task> GetScheduledTasks()
    {
        if (!_tasksLock.TryEnter()) throw new NotSupportedException(); // a debugger must not wait here
        try { return [.. _tasks]; }
        finally { _tasksLock.Exit(); }
    }

    private void Drain()
    {
        while (true)
        {
            Task task;
            lock (_tasksLock)
            {
                if (_tasks.Count == 0)
                {
                    _isExecuting = false;
                    return;
                }
                task = _tasks.Dequeue();
            }
            TryExecuteTask(task);
        }
    }
}
