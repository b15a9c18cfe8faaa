using QVX.Net;
using QVX.Race;

namespace QVX.Tests.Online;

/// <summary>The main loop of a networked race, whose passes are triggered by the test.</summary>
public sealed class SteppedLoop(TimeProvider time) : IMainLoop
{
    private readonly TaskMainLoop _loop = new(time);

    public long FixedTick => _loop.FixedTick;
    public float LastDeltaTimeSec => _loop.LastDeltaTimeSec;
    public float TimeSinceStartSec => _loop.TimeSinceStartSec;
    public float FixedTimeSinceStartSec => _loop.FixedTimeSinceStartSec;
    public DateTime StartTime => _loop.StartTime;
    public float TimeScale { get => _loop.TimeScale; set => _loop.TimeScale = value; }

    public void SetStartTime(DateTime serverTime) => _loop.SetStartTime(serverTime);
    public void Run(NetCommon? net, IUpdateMainLoop updater) => _loop.Prepare(net, updater);
    public Task Stop() => _loop.Stop();
    public bool Pass() => _loop.RunOnce();
}
