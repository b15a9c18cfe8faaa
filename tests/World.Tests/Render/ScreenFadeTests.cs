using System.Numerics;
using QVX.Render;
using QVX.Tutorial;
using Vantra;

namespace QVX.Tests;

public sealed class ScreenFadeTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly ScreenFade _fade = new();
    private int _covered, _back;

    public ScreenFadeTests() => Scenes.Active.Add(new SceneObject("camera") { new Camera(), _fade });

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void TheScreenFadesOutStaysBlackAndFadesInEvenWhileTheGameIsPaused()
    {
        TimeScaler.Set(0);
        _fade.OnFadedCallback += () => _covered++;
        _fade.OnUnFadedCallback += () => _back++;
        _fade.StartEffect(stopOnWait: false);
        Run(.25);
        Assert.InRange(_fade.CurrentColor.R, .45f, .55f);
        Run(.3);
        Assert.Equal((1, 0, Color.Black), (_covered, _back, _fade.CurrentColor));
        Run(.3); // black for a moment, and halfway back
        Assert.Equal(Color.Black, _fade.CurrentColor);
        Run(.6);
        Assert.Equal((1, 1, false), (_covered, _back, _fade.IsActive));
    }

    [Fact]
    public void AFadeOutDuringAFadeInStartsFromTheCurrentColour()
    {
        _fade.StartUnfadeEffect();
        Run(.25 + .2);
        var seen = _fade.CurrentColor.R;
        Assert.InRange(seen, .3f, .5f);
        _fade.StartEffect(stopOnWait: true);
        Assert.InRange(_fade.CurrentColor.R, seen - .05f, seen + .05f);
        Run(5);
        Assert.Equal(ScreenFade.State.FadeWait, _fade.CurrentState);
    }

    private void Run(double seconds)
    {
        for (var time = .0; time < seconds - .001; time += .01) _loop.Step(.01);
    }
}
