using System.Numerics;
using Vantra.Ui;

namespace Vantra.Tests.Animation;

public sealed class TimelineTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly SceneObject _light = new("light"), _car = new("car");
    private readonly CameraBrain _brain = new() { BlendSeconds = 1, BlendCurve = new() };

    public TimelineTests() => Scenes.Active.Add(_light, _car, new SceneObject("main") { new Camera(), _brain });

    public void Dispose() => _loop.Dispose();

    private void Run(float seconds)
    {
        for (var i = 0; i < MathF.Round(seconds * 10); i++) _loop.Step(.1);
    }

    private static VirtualCamera Film(string name, float x, int priority = 0)
    {
        var camera = new VirtualCamera { Priority = priority, Lens = new(30 + x) };
        Scenes.Active.Add(new SceneObject(name) { camera });
        camera.Transform.Position = new(x, 0, 0);
        return camera;
    }

    private TimelinePlayer Play(TimelineWrap wrap, List<string> log)
    {
        var drive = new AnimationClip("drive", new ClipCurve("", Animated.PositionX, Curve.Linear((0, 0), (1, 10))));
        var player = new TimelinePlayer
        {
            Wrap = wrap,
            Timeline = new(
                new AnimationTrack("car", new AnimationShot(0, 1, drive)),
                new ActiveTrack("light", new ActiveShot(.5, 1)),
                new CameraTrack("brain", new CameraShot(0, .6, "a"), new CameraShot(.4, 1, "b"))),
        };
        player.Bind("car", _car).Bind("light", _light).Bind("brain", _brain);
        player.SetReference("a", Film("a", 0)).SetReference("b", Film("b", 10));
        player.Stopped += _ => log.Add($"stopped at {_car.Transform.Position.X}");
        Scenes.Active.Add(new SceneObject("timeline") { player });
        return player;
    }

    [Fact]
    public void TracksAnimateTheirTargetsAndTheEndIsReportedOnce()
    {
        var log = new List<string>();
        var player = Play(TimelineWrap.None, log);
        Run(.3f);
        Assert.Equal((2f, false, 0f), (MathF.Round(_car.Transform.Position.X, 3), _light.ActiveSelf, _brain.Transform.Position.X));
        Run(.3f);
        Assert.Equal((5f, true), (MathF.Round(_car.Transform.Position.X, 3), _light.ActiveSelf));
        Assert.Equal(5, _brain.Transform.Position.X, 3); // half-way between two shots
        Run(1);
        Assert.Equal(["stopped at 10"], log);
        player.Stop();
        Assert.Single(log);

        player.Time = .2;
        player.Evaluate();
        Assert.Equal((2f, false), (MathF.Round(_car.Transform.Position.X, 3), player.IsPlaying));
    }

    [Fact]
    public void HoldingTheLastFrameDoesNotCountAsStopping()
    {
        var log = new List<string>();
        var player = Play(TimelineWrap.Hold, log);
        Run(3);
        Assert.Equal((true, 0), (player.IsPlaying, log.Count));
        player.Object.SetActive(false);
        Assert.Single(log);
    }

    [Fact]
    public void TheMainCameraMovesToTheVirtualOneWithTheHighestPriority()
    {
        var (a, b) = (Film("a", 0, priority: 1), Film("b", 10));
        Run(.2f);
        Assert.Equal((a, false), (_brain.ActiveCamera, _brain.IsBlending));
        b.Priority = 2;
        Run(.6f);
        Assert.Equal((b, true), (_brain.ActiveCamera, _brain.IsBlending));
        Assert.Equal(5, _brain.Transform.Position.X, 2);
        Assert.Equal(35, _brain.Get<Camera>()!.FieldOfView, 2);
        _brain.Forced = a; // returns from its current position, without a jump
        Run(.1f);
        Assert.Equal(5, _brain.Transform.Position.X, 2);
        Run(1.2f);
        Assert.Equal(0, _brain.Transform.Position.X);
    }

    [Fact]
    public void EachStateHasItsOwnCamera()
    {
        var (a, b) = (Film("a", 0), Film("b", 10));
        var machine = new StateMachine { Layers = { new("Base") { States = { new("One"), new("Two") } } } };
        Scenes.Active.Add(new SceneObject("machine")
        {
            machine,
            new StateDrivenCamera { Machine = machine, Instructions = { new(StateMachine.Hash("Base.One"), a), new(StateMachine.Hash("Base.Two"), b) } },
        });
        Run(.2f);
        Assert.Equal(a, _brain.ActiveCamera);
        machine.Play("Two");
        Run(.2f);
        Assert.Equal(b, _brain.ActiveCamera);

        // This runs in every frame of a race.
        Run(1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(1);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void CamerasFollowTheirTargetAndExtensionsAreAppliedLast()
    {
        var camera = new VirtualCamera { Follow = _car.Transform, LookAt = _car.Transform, Priority = 5 };
        Scenes.Active.Add(new SceneObject("camera") { camera, new CameraFollow { FollowOffset = new(0, 0, -5) }, new WideningExtension() });
        _car.Transform.Position = new(3, 0, 0);
        Run(.1f);
        Assert.Equal(new Vector3(3, 0, -5), _brain.Transform.Position);
        Assert.Equal(Vector3.UnitZ, _brain.Transform.Forward, (x, y) => (x - y).Length() < .001f);
        Assert.Equal(50, _brain.Get<Camera>()!.FieldOfView);
    }

    private sealed class WideningExtension : Component, ICameraExtension
    {
        void ICameraExtension.AfterStage(VirtualCamera camera, CameraStage stage, ref CameraState state, float seconds)
        {
            if (stage == CameraStage.Body) state.Lens = state.Lens with { FieldOfView = 50 };
        }
    }
}
