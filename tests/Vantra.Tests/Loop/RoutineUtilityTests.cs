namespace Vantra.Tests;

public sealed class RoutineUtilityTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _log = [];

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void WhatBelongsToNobodyRunsToItsEndAndCallsBack()
    {
        RoutineUtility.Start(Steps(), () => _log.Add("done"));
        var stopped = RoutineUtility.Start(Steps(), () => _log.Add("never"));
        RoutineUtility.Stop(stopped);
        Assert.Equal(["first", "first"], _log);
        _loop.Step(.02);
        _loop.Step(.02);
        Assert.Equal(["first", "first", "second", "done"], _log);

        IEnumerator<Wait> Steps()
        {
            _log.Add("first");
            yield return Frame.Next();
            _log.Add("second");
        }
    }

    [Fact]
    public void ADelayInRealTimeGoesOnWhileTheGameStandsStill()
    {
        RoutineUtility.InvokeAfterDelay(() => _log.Add("at once"), 0, isRealTime: false);
        Assert.Empty(_log);
        GameTime.Scale = 0;
        RoutineUtility.InvokeAfterDelay(() => _log.Add("real"), .05f, isRealTime: true);
        RoutineUtility.InvokeAfterDelay(() => _log.Add("game"), .05f, isRealTime: false);
        for (var i = 0; i < 5; i++) _loop.Step(.02);
        Assert.Equal(["at once", "real"], _log);
        GameTime.Scale = 1;
        for (var i = 0; i < 5; i++) _loop.Step(.02);
        Assert.Equal(["at once", "real", "game"], _log);
    }

    [Fact]
    public void AnEventLeavesOutWhoseObjectIsGone()
    {
        var errors = new List<LogMessage>();
        GameLoop.Logged += errors.Add;
        var gone = new Listener(_log);
        Scenes.Active.Add(new SceneObject("gone") { gone });
        Func<string, int> race = gone.Hear;
        race += name => { _log.Add(name); return 7; };
        race += gone.Hear;
        gone.Object.DestroyNow();

        Assert.Equal(7, race.Fire("start"));
        Assert.Equal(0, ((Func<string, int>)gone.Hear).Fire("start"));
        Assert.Equal(["start"], _log);
        Assert.Equal(3, errors.Count(error => error.Text.Contains("Listener.Hear")));
    }

    private sealed class Listener(List<string> log) : Component
    {
        public int Hear(string name)
        {
            log.Add("a ghost");
            return name.Length;
        }
    }
}
