namespace Vantra;

/// <summary>
/// An iterator that runs from wait to wait among the routines of a frame. It ends when its owner is destroyed or
/// its object goes inactive; <see cref="Component.StartRoutine"/> starts one.
/// </summary>
public sealed class Routine
{
    private readonly IEnumerator<Wait> _steps;
    private readonly Component _owner;
    private Wait _wait;
    private WaitStart _since;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        _owner = owner;
        _steps = steps;
    }

    public bool IsDone { get; private set; }

    internal Component Owner => _owner;

    /// <summary>Also stops the routine that this one waits for. Its <c>finally</c> blocks run at once.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        if (_wait.Source is Routine awaited) awaited.Stop();
        if (_running) return; // stopped by itself: the iterator cannot be left while it runs
        Dispose();
    }

    private bool _running;

    /// <summary>Runs to the next wait if the present one is over.</summary>
    internal void Continue(GameLoop loop)
    {
        if (!IsDone && _wait.IsOver(_since, loop)) Advance(loop);
    }

    internal void Advance(GameLoop loop)
    {
        try
        {
            _running = true;
            if (_wait.Source is Task { IsFaulted: true } task) task.GetAwaiter().GetResult();
            if (!_steps.MoveNext()) IsDone = true;
        }
        catch (Exception e)
        {
            IsDone = true;
            EngineLog.Exception(e, _owner);
        }
        finally
        {
            _running = false;
        }
        if (IsDone)
        {
            Dispose();
            return;
        }
        _wait = _steps.Current;
        _since = new(loop);
    }

    private void Dispose()
    {
        _wait = default;
        try
        {
            _steps.Dispose();
        }
        catch (Exception e)
        {
            EngineLog.Exception(e, _owner);
        }
    }
}
