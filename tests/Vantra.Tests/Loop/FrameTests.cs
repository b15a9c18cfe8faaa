using QVX.Tutorial;

namespace Vantra.Tests;

public sealed class FrameTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _log = [];

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void StagesRunInOrder()
    {
        foreach (var stage in Enum.GetValues<FrameStage>().Reverse()) _loop.Register(stage, 0, () => _log.Add(stage.ToString()));
        _loop.Step(.04);

        Assert.Equal("Input FixedStep FixedStep Update Routines Animation LateUpdate Layout BeforeRender Cameras Interface EndOfFrame",
            string.Join(" ", _log));
    }

    [Theory]
    [InlineData(1, 1 / 60.0, 3000)]
    [InlineData(1, .013, 3000)]
    [InlineData(.5f, 1 / 60.0, 1500)]
    [InlineData(0, 1 / 60.0, 0)]
    public void AMinuteOfFramesHasTheExactNumberOfFixedSteps(float scale, double frame, int expected)
    {
        var steps = 0;
        _loop.Register(FrameStage.FixedStep, 0, () => steps++);
        TimeScaler.Set(scale);
        while (GameTime.UnscaledNow < 60) _loop.Step(frame);

        Assert.InRange(steps, expected, expected + 1);
        Assert.Equal(Math.Floor(GameTime.Now / .02 + 1e-6), steps);
    }

    [Fact]
    public void ALongFrameIsLimitedInGameTimeButNotInRealTime()
    {
        var steps = 0;
        _loop.Register(FrameStage.FixedStep, 0, () => steps++);
        _loop.Step(5);

        Assert.Equal(5, GameTime.UnscaledDelta);
        Assert.Equal(1 / 3f, GameTime.Delta, 5);
        Assert.Equal(16, steps);
    }

    [Fact]
    public void NextNeverReturnsInTheSameFrame()
    {
        var resumed = 0;
        async void WaitAFrame()
        {
            await Frame.Next();
            resumed = Frame.Number;
        }
        TimeScaler.Set(0);
        using var hook = _loop.Register(FrameStage.Update, 0, () => { if (Frame.Number == 1) WaitAFrame(); });
        _loop.Step(.01);
        Assert.Equal(0, resumed);
        _loop.Step(.01);
        Assert.Equal(2, resumed);
    }

    [Fact]
    public void YieldingOnceContinuesInTheNextFrame()
    {
        var looks = 0;
        var found = false;
        async Task Look()
        {
            while (!found)
            {
                looks++;
                await Task.Yield();
            }
        }
        var task = Look();
        _loop.Step(.01);
        _loop.Step(.01);
        Assert.Equal(3, looks);

        found = true;
        _loop.Step(.01);
        Assert.True(task.IsCompletedSuccessfully);
    }

    [Fact]
    public void AwaitingWorkOnAnotherThreadReturnsToTheGamesThread()
    {
        var thread = 0;
        async Task Work()
        {
            await Task.Run(static () => Assert.False(GameLoop.IsGameThread));
            thread = Environment.CurrentManagedThreadId;
        }
        var task = Work();
        SpinWait.SpinUntil(() => { _loop.Step(.001); return task.IsCompleted; }, 120_000);

        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }

    [Fact]
    public void WaitsInGameTimePauseWhileThoseInRealTimeContinue()
    {
        async void After(Wait wait, string name)
        {
            await wait;
            _log.Add(name);
        }
        TimeScaler.Set(0);
        After(Wait.Seconds(.1), "game");
        After(Wait.RealSeconds(.1), "real");
        After(Wait.Seconds(0), "none");
        After(Frame.End(), "end");
        for (var i = 0; i < 20; i++) _loop.Step(.01);
        Assert.Equal(["none", "end", "real"], _log);

        TimeScaler.Set(1);
        for (var i = 0; i < 10; i++) _loop.Step(.01);
        Assert.Equal("game", _log[^1]);
    }

    [Fact]
    public void AFailingConditionDoesNotAffectOtherWaits()
    {
        async void After(Wait wait, string name)
        {
            await wait;
            _log.Add(name);
        }
        After(Frame.Next(), "first");
        After(Wait.Until(() => throw new InvalidDataException("no lights")), "broken");
        After(Wait.Until(() => Frame.Number > 2), "last");
        for (var i = 0; i < 5; i++) _loop.Step(.01);

        Assert.Equal(["first", "broken", "last"], _log);
    }

    [Fact]
    public void ErrorsOfUnawaitedTasksAreLoggedOnce()
    {
        var errors = new List<LogMessage>();
        GameLoop.Logged += errors.Add;
        async void Fails()
        {
            await Frame.Next();
            throw new InvalidDataException("lost");
        }
        Fails();
        for (var i = 0; i < 5; i++) _loop.Step(.01);

        Assert.Contains("lost", Assert.Single(errors).Text);
    }

    [Fact]
    public void ALogHandlerDoesNotReceiveItsOwnMessages()
    {
        var heard = new List<string>();
        GameLoop.Logged += message =>
        {
            heard.Add(message.Text);
            Log.Info("echo");
        };
        Log.Info("call");

        Assert.Equal(["call"], heard);
    }

    private sealed class Busy : Component
    {
        public int Steps;

        protected override void FixedUpdate() => Steps++;
        protected override void Update() => Transform.LocalPosition += Transform.Forward * GameTime.Delta;
        protected override void LateUpdate() => Transform.TurnLocal(System.Numerics.Vector3.UnitY, 1);
    }

    [Fact]
    public void TenMinutesOfASceneRunEveryStepWithoutAllocating()
    {
        var busy = Enumerable.Range(0, 100).Select(_ => new Busy()).ToArray();
        foreach (var component in busy) Scenes.Active.Add(new SceneObject { component });
        async Task WaitForever()
        {
            while (true) await Frame.Next();
        }
        _ = WaitForever();
        for (var i = 0; i < 300; i++) _loop.Step(1 / 30.0); // includes JIT compilation

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 590 * 30; i++) _loop.Step(1 / 30.0);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.All(busy, component => Assert.InRange(component.Steps, 29999, 30000));
    }
}
