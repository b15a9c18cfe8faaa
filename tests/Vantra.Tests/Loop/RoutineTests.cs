namespace Vantra.Tests;

public sealed class RoutineTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly Probe _owner = new();
    private readonly List<string> _log = [];

    public RoutineTests() => Scenes.Active.Add(new SceneObject("owner") { _owner });

    public void Dispose() => _loop.Dispose();

    private IEnumerator<Wait> Count(string name, int frames)
    {
        try
        {
            for (var i = 0; i < frames; i++)
            {
                _log.Add($"{name}{i}");
                yield return Frame.Next();
            }
        }
        finally
        {
            _log.Add($"{name} ends");
        }
    }

    private IEnumerator<Wait> WaitFor(Routine other)
    {
        yield return other;
        _log.Add("after");
    }

    private void Run(int frames)
    {
        for (var i = 0; i < frames; i++) _loop.Step(.01);
    }

    [Fact]
    public void ARoutineRunsToItsFirstWaitImmediatelyAndThenFrameByFrame()
    {
        var counter = _owner.StartRoutine(Count("a", 2));
        _owner.StartRoutine(WaitFor(counter));
        Assert.Equal(["a0"], _log);
        Run(3);
        Assert.Equal(["a0", "a1", "a ends", "after"], _log);
    }

    [Fact]
    public void StoppingARoutineAlsoStopsTheOneThatItWaitsFor()
    {
        var counter = _owner.StartRoutine(Count("a", 9));
        _owner.StartRoutine(WaitFor(counter)).Stop();

        Assert.True(counter.IsDone);
        Run(2);
        Assert.Equal(["a0", "a ends"], _log);
    }

    [Fact]
    public void ARoutineEndsWhenItsObjectIsInactiveEvenForAMoment()
    {
        var counter = _owner.StartRoutine(Count("a", 9));
        _owner.Object.SetActive(false);
        _owner.Object.SetActive(true);

        Assert.True(counter.IsDone);
    }

    [Fact]
    public void AFailureOnlyEndsItsOwnRoutineAndIsLogged()
    {
        var errors = new List<LogMessage>();
        GameLoop.Logged += errors.Add;
        IEnumerator<Wait> Fails()
        {
            yield return Task.FromException(new InvalidDataException("no road"));
        }
        var failing = _owner.StartRoutine(Fails());
        _owner.StartRoutine(Count("b", 3));
        Run(2);

        Assert.True(failing.IsDone);
        Assert.Equal(["b0", "b1", "b2"], _log);
        Assert.Contains("no road", Assert.Single(errors).Text);
    }

    [Fact]
    public void AConditionThatThrowsStillRunsTheFinallyBlocks()
    {
        IEnumerator<Wait> Fails()
        {
            try
            {
                yield return Wait.Until(static () => throw new InvalidDataException("no road"));
            }
            finally
            {
                _log.Add("ends");
            }
        }
        _owner.StartRoutine(Fails());
        Run(2);

        Assert.Equal(["ends"], _log);
    }

    [Fact]
    public void WaitingForTheEndOfAFrameEndsInThatFrame()
    {
        IEnumerator<Wait> Watch()
        {
            yield return Frame.End();
            _log.Add($"end {Frame.Number}");
            yield return Frame.End();
            _log.Add($"end {Frame.Number}");
            yield return Frame.Next();
            _log.Add($"next {Frame.Number}");
        }
        _loop.Register(FrameStage.LateUpdate, 0, () => _log.Add($"late {Frame.Number}"));
        _owner.StartRoutine(Watch());
        Run(3);

        Assert.Equal(["late 1", "end 1", "late 2", "end 2", "next 3", "late 3"], _log);
    }
}
