namespace Vantra;

/// <summary>Continues the routines of one game, in the order in which they were started.</summary>
internal sealed class RoutineRunner(GameLoop loop)
{
    private readonly List<Routine> _routines = [];

    public void Start(Routine routine)
    {
        routine.Advance(loop);
        if (!routine.IsDone) _routines.Add(routine);
    }

    public void Run(bool isEndOfFrame)
    {
        var count = _routines.Count; // a routine that is started meanwhile has already run to its first wait
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var routine = _routines[i];
            routine.Continue(loop, isEndOfFrame);
            if (!routine.IsDone) _routines[kept++] = routine;
        }
        _routines.RemoveRange(kept, count - kept);
    }
}
