using QVX.Tutorial;
using Vantra;

namespace QVX.Tests;

public sealed class RoutineUtilityTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _log = [];

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void ARoutineWithoutAnOwnerRunsToItsEndAndCallsBack()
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
    public void ADelayInRealTimeContinuesWhileTheGameIsPaused()
    {
        RoutineUtility.InvokeAfterDelay(() => _log.Add("at once"), 0, isRealTime: false);
        Assert.Empty(_log);
        TimeScaler.Set(0);
        RoutineUtility.InvokeAfterDelay(() => _log.Add("real"), .05f, isRealTime: true);
        RoutineUtility.InvokeAfterDelay(() => _log.Add("game"), .05f, isRealTime: false);
        for (var i = 0; i < 5; i++) _loop.Step(.02);
        Assert.Equal(["at once", "real"], _log);
        TimeScaler.Set(1);
        for (var i = 0; i < 5; i++) _loop.Step(.02);
        Assert.Equal(["at once", "real", "game"], _log);
    }
}
