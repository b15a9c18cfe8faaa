using System.Numerics;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Ui;

public sealed class TweenTests : IDisposable
{
    private const float Frame = .01f;

    private readonly GameLoop _loop = new();
    private readonly List<string> _log = [];

    public void Dispose() => _loop.Dispose();

    private T Place<T>(T tween, params ReadOnlySpan<Component> others) where T : AutoAnimation
    {
        var target = new SceneObject("target") { new Canvas() };
        foreach (var other in others) target.Add(other);
        target.Add(tween);
        Scenes.Active.Add(target);
        return tween;
    }

    private void Run(float seconds)
    {
        for (var i = 0; i < MathF.Round(seconds / Frame); i++) _loop.Step(Frame);
    }

    [Fact]
    public void ATweenRunsFromStartToEndAndCallsBackOnce()
    {
        var tween = Place(new AutoAlphaCanvas { RunOnStart = false, TotalTime = 1 });
        tween.Play(.2f, .8f, () => _log.Add("end"));
        Assert.Equal((.2f, true), (tween.Current, tween.Playing));
        Run(.5f);
        Assert.Equal(.5f, tween.Current, .02f);
        Run(.6f);
        Assert.Equal((.8f, false), (tween.Current, tween.Playing));

        tween.Play(0, 1, () => _log.Add("stopped"));
        tween.Stop();
        tween.Play(0, 1, () => _log.Add("cancelled"));
        tween.Cancel(finalize: false);
        Run(2);
        Assert.Equal(["end", "stopped"], _log);
        Assert.Equal(0, tween.Current);
    }

    [Fact]
    public void AnEaseMayOvershootAPosition()
    {
        var position = Place(new AutoPosition { RunOnStart = false, ChangeCurve = Ease.Back.Over(0, 0, 1, 1), To = new(100, 0) });
        position.Sample(.6f);
        Assert.InRange(position.Current.X, 103, 120);
    }

    [Fact]
    public void ALoopCallsBackAfterItsFirstCycleAndCuesInEachCycle()
    {
        UISfxMixer.Player = new RecordingSfxPlayer(_log);
        var tween = Place(new AutoPosition { Loop = true, TotalTime = .1f, RunOnStart = false, Sounds = [new() { Audio = "tick", Time = .05f }] });
        tween.Play(() => _log.Add("lap"));
        Run(.295f);
        Assert.Equal(["tick", "lap", "tick", "tick"], _log);
    }

    [Fact]
    public void TheDelayAppliesOnceAndCanBeRandom()
    {
        var first = new AutoAlphaCanvas { Delay = .5f, TotalTime = .1f, SyncRandomDelay = true };
        var second = Place(new AutoPosition { Delay = 9, TotalTime = .1f, SyncRandomDelay = true }, first);
        _loop.Step(0);
        Assert.Equal(first.Delay, second.Delay);
        Assert.InRange(first.Delay, 0, .5f);
        Run(.7f);
        Assert.False(second.Playing);
        second.Play();
        Run(.12f);
        Assert.False(second.Playing);
    }

    [Fact]
    public void ATweenWithoutADurationIsAtItsEndImmediately()
    {
        var tween = Place(new AutoPosition { TotalTime = 0, To = new(5, 5) });
        _loop.Step(0);
        _loop.Step(0);
        Assert.Equal(new Vector2(5, 5), tween.Current);
    }

    private sealed class RecordingSfxPlayer(List<string> log) : IUISfxPlayer
    {
        public void PlaySfx(UISfxType type) { }
        public void Play(string sound) { }
        public void PlayClip(string clip, float volume, SceneObject? source) => log.Add(clip);
    }
}
