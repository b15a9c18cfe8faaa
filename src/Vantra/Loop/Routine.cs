namespace Vantra;

/// <summary>
/// An iterator that runs from wait to wait among the routines of a frame; <see cref="Component.StartRoutine"/>
/// starts one.
/// </summary>
public sealed class Routine
{
    private readonly Component _owner;
    private readonly IEnumerator<Wait> _steps;
    private Wait _wait;
    private WaitStart _since;
    private bool _isAdvancing;

    internal Routine(Component owner, IEnumerator<Wait> steps) => (_owner, _steps) = (owner, steps);

    /// <summary>It ran to its end, failed or was stopped.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Ends the routine, and the one that it waits for; their <c>finally</c> blocks run at once.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        (_wait.Source as Routine)?.Stop();
        if (!_isAdvancing) Leave(); // one that stops itself is left at its next wait
    }

    /// <summary>Runs to the next wait if the present one belongs to this moment and is over.</summary>
    internal void Continue(GameLoop loop, bool isEndOfFrame)
    {
        if (IsDone || _wait.IsForEndOfFrame != isEndOfFrame) return;
        try
        {
            if (!_wait.IsOver(_since, loop)) return;
        }
        catch (Exception e) // a condition of the game's
        {
            Fail(e);
            return;
        }
        Advance(loop);
    }

    internal void Advance(GameLoop loop)
    {
        _isAdvancing = true;
        try
        {
            if (_wait.Source is Task { IsFaulted: true } task) task.GetAwaiter().GetResult();
            if (!_steps.MoveNext()) IsDone = true;
        }
        catch (Exception e)
        {
            Fail(e);
        }
        _isAdvancing = false;
        if (IsDone)
        {
            Leave();
            return;
        }
        _wait = _steps.Current;
        _since = new(loop);
    }

    private void Fail(Exception error)
    {
        IsDone = true;
        Log.Error(error, _owner);
    }

    private void Leave()
    {
        _wait = default;
        try { _steps.Dispose(); }
        catch (Exception e) { Log.Error(e, _owner); }
    }
}
