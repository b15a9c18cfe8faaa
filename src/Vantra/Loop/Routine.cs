namespace Vantra;

/// <summary>
/// A coroutine: an iterator that runs from wait to wait, in the routines stage of each frame.
/// <see cref="Component.StartRoutine"/> starts one.
/// </summary>
public sealed class Routine
{
    private readonly Component _owner;
    private readonly IEnumerator<Wait> _steps;
    private Wait _wait;
    private WaitStart _since;
    private bool _isAdvancing;

    internal Routine(Component owner, IEnumerator<Wait> steps) => (_owner, _steps) = (owner, steps);

    /// <summary>Whether the routine ran to its end, failed or was stopped.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Ends the routine, and the one that it waits for; their <c>finally</c> blocks run at once.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        (_wait.Source as Routine)?.Stop();
        if (!_isAdvancing) DisposeSteps(); // a routine that stops itself is disposed when it reaches its next wait
    }

    /// <summary>Runs to the next wait if the current one is over and belongs to this point of the frame.</summary>
    internal void Continue(GameLoop loop, bool isEndOfFrame)
    {
        if (IsDone || _wait.IsForEndOfFrame != isEndOfFrame) return;
        try
        {
            if (!_wait.IsOver(_since, loop)) return;
        }
        catch (Exception e) // the condition is game code and may throw
        {
            Fail(e);
            DisposeSteps();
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
            DisposeSteps();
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

    private void DisposeSteps()
    {
        _wait = default;
        try { _steps.Dispose(); }
        catch (Exception e) { Log.Error(e, _owner); }
    }
}
