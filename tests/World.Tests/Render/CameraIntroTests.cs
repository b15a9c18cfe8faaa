using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Tests;

public sealed class CameraIntroTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly CameraIntro _intro = new()
    {
        PlayableDirector = new() { Timeline = new(new ActiveTrack("banner", new ActiveShot(0, 2))), PlayOnEnable = false },
    };

    private int _ended;

    public CameraIntroTests() => Scenes.Active.Add(
        new SceneObject("intro") { _intro.PlayableDirector, _intro },
        new SceneObject("race") { new RaceEnvironment { MainCamera = new(), CameraIntro = _intro } });

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void TheIntroEndsByItselfOnce()
    {
        Assert.False(_intro.Object.ActiveSelf); // hidden until it plays
        _intro.Play(() => _ended++);

        Run(1.5);
        Assert.Equal((0, true), (_ended, _intro.Object.ActiveSelf));
        Run(1);
        _intro.Stop();

        Assert.Equal((1, false), (_ended, _intro.Object.ActiveSelf));
    }

    [Theory]
    [InlineData(InputKind.KeyDown)]
    [InlineData(InputKind.PadDown)]
    public void AnyInputSkipsTheIntroAndTheNextOneLastsItsFullTime(InputKind kind)
    {
        _intro.Play(() => _ended++);
        Run(1);
        Input.Feed(new(kind) { Key = Key.Space, PadButton = PadButton.South });
        Run(.05);
        Assert.Equal(1, _ended);

        _intro.Play(() => _ended++);
        Run(1.5); // the skipped intro would have ended here
        Assert.Equal(1, _ended);
    }

    [Fact]
    public void AFailingHandlerDoesNotKeepTheIntroRunning()
    {
        _intro.Play(() => throw new InvalidOperationException("no race"));

        Assert.Throws<InvalidOperationException>(_intro.Stop);
        Assert.False(_intro.Object.ActiveSelf);
    }

    private void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += .05) _loop.Step(.05);
    }
}
