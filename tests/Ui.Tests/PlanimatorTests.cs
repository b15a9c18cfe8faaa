using Q2Z.Animations;
using QVX.Tutorial;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Ui;

public sealed class PlanimatorTests : IDisposable
{
    private const float Frame = 1 / 60f;

    private readonly GameLoop _loop = new();
    private readonly List<string> _log = [];
    private readonly UiGroup _group = new();
    private readonly Planimator _player;
    private readonly SceneObject _object;

    public PlanimatorTests()
    {
        UISfxMixer.Player = new RecordingSfxPlayer(_log);
        _player = new()
        {
            States =
            {
                new() { Name = "In", Animation = Fade(.5f), IgnoreTimeScale = true, AnimSounds = [new() { Audio = "cue", Time = .2f }] },
                new() { Name = "Slow", Animation = Fade(1), BlendDuration = .2f, BlendSounds = [new() { Audio = "blend" }] },
                new() { Name = "Loop", Animation = Fade(.1f), Loop = true, AnimSounds = [new() { Audio = "lap" }] },
                new() { Name = "Skipped", Animation = Fade(9), SkipAnimation = true },
                new() { Name = "Half", Animation = Fade(1), RangeStart = 30, RangeEnd = 60, RangeDuration = 2, AnimSounds = [new() { Audio = "early", Time = .5f }, new() { Audio = "late", Time = 1.5f }] },
            },
        };
        _player.States.Add(_player.States[0].Reversed("Out", .25f));
        _object = new("animated") { new Canvas(), _group, _player };
        Scenes.Active.Add(_object);
    }

    public void Dispose() => _loop.Dispose();

    private static AnimationClip Fade(float seconds) => new("fade", new ClipCurve("", Animated.Opacity, Curve.Linear((0, 0), (seconds, 1))));

    private void Run(float seconds)
    {
        for (var i = 0; i < MathF.Round(seconds / Frame); i++) _loop.Step(Frame);
    }

    [Fact]
    public void AStateShowsItsFirstPoseInTheSameFrameAndCallsBackAfterItsLast()
    {
        _player.Play("In", () => _log.Add($"done {_group.Opacity}"));
        _loop.Step(0);
        Assert.Equal((0, true), (_group.Opacity, _player.Playing));
        Run(.25f);
        Assert.InRange(_group.Opacity, .4f, .6f);
        Run(.3f);
        Assert.Equal(["cue", "done 1"], _log);
        Assert.False(_player.Playing);

        _group.Opacity = .3f; // a player at rest does not change values
        Run(.1f);
        Assert.Equal(.3f, _group.Opacity);
    }

    [Fact]
    public void ASampledPoseIsAppliedOnceEvenIfTheObjectIsHiddenAtFirst()
    {
        _player.PlayDefault();
        _object.SetActive(false);
        _player.Sample01("In", .5f);
        Run(.1f);
        _object.SetActive(true);
        Run(.1f);
        Assert.Equal(.5f, _group.Opacity, .02f);
        _group.Opacity = .3f;
        Run(.1f);
        Assert.Equal(.3f, _group.Opacity);
        _player.Play("In");
        Run(.6f);
        Assert.Equal(1, _group.Opacity);
    }

    [Fact]
    public void AReversedStateRunsBackwardsInTheSameTime()
    {
        _player.Play("Out");
        _loop.Step(0);
        Assert.Equal(1, _group.Opacity);
        Run(.3f);
        Assert.Equal((0, false), (_group.Opacity, _player.Playing));
    }

    [Fact]
    public void ACrossFadeReachesFullWeightWhateverCameBefore()
    {
        _player.Sample01("In", 1);
        for (var i = 0; i < 3; i++) // interrupted fades leave nothing behind
        {
            _player.Play("Slow");
            Run(.1f);
            _player.Play("In");
            Run(.05f);
        }
        _player.Play("Slow");
        Run(.25f);
        Assert.InRange(_group.Opacity, 0, .1f);
        Run(1);
        Assert.Equal(1, _group.Opacity);
        Assert.Contains("blend", _log);
    }

    [Fact]
    public void PlayingAgainDiscardsTheCallbackAndStoppingCallsIt()
    {
        _player.Play("In", () => _log.Add("first"));
        _player.Play("Slow", () => _log.Add("second"));
        _player.PlayNoRepeat("Slow", () => _log.Add("at once"));
        _player.Stop();
        _player.Stop();
        Assert.Equal(["blend", "at once", "second"], _log);

        _player.Play("In", () => _player.Play("Out", () => _log.Add("chained")));
        Run(1);
        Assert.Equal("chained", _log[^1]);
    }

    // If a screen is covered in the frame in which its animation ends, the callback must still come.
    [Fact]
    public void TheCallbackComesEvenIfTheObjectIsHiddenInTheLastFrame()
    {
        _player.Play("In", () => _log.Add("done"));
        for (var i = 0; i < 100; i++)
        {
            using var hook = _loop.Register(FrameStage.LateUpdate, 0, () => { if (!_player.Enabled) _object.SetActive(false); });
            _loop.Step(Frame);
        }
        Assert.Equal(["cue", "done"], _log);
        Assert.False(_player.Playing);
    }

    [Theory]
    [InlineData(.01f, 1 / 60f, .4f)] // a single long frame hardly counts
    [InlineData(.21f, .2f, .2f, .4f)] // on a machine that is always this slow, screens must still open
    public void ALongFrameHardlyAdvancesAnimationsUnlessAllFramesAreLong(float moved, params float[] frames)
    {
        _player.Play("In");
        _loop.Step(0);
        foreach (var frame in frames) _loop.Step(frame);
        Assert.Equal(moved + (frames[0] < .1f ? frames[0] : 0), _group.Opacity / 2, .01f);
    }

    [Fact]
    public void ALoopRepeatsItsSoundInEachCycleAndNeverEnds()
    {
        _player.Play("Loop", () => _log.Add("done"));
        Run(.35f);
        Assert.InRange(_log.Count, 3, 4);
        Assert.DoesNotContain("done", _log);
    }

    [Fact]
    public void PlayingFromAGivenTimeStaysWithinItsRange()
    {
        _player.Play("Half", 1, () => _log.Add("done"));
        _loop.Step(0);
        Assert.Equal(.75f, _group.Opacity, 2);
        Run(.9f);
        Assert.Equal(["late"], _log);
        Run(.2f);
        Assert.Equal(["late", "done"], _log);
    }

    [Fact]
    public void TimeScaleLongFramesAndTapsAffectTheClock()
    {
        TimeScaler.Set(0);
        _player.Play("Slow");
        Run(1);
        Assert.True(_player.Playing);
        _player.Play("In");
        _loop.Step(3); // a long frame
        Assert.True(_player.Playing);
        Run(.6f);
        Assert.False(_player.Playing);

        TimeScaler.Set(1);
        _player.Play("Skipped");
        Run(.1f);
        Input.Feed(InputEvent.Press(Key.Space));
        _loop.Step(Frame);
        Assert.Equal((1, false), (_group.Opacity, _player.Playing));
    }

    private sealed class RecordingSfxPlayer(List<string> log) : IUISfxPlayer
    {
        public void PlaySfx(UISfxType type) => log.Add(type.ToString());
        public void Play(string sound) => log.Add(sound);
        public void PlayClip(string clip, float volume, SceneObject? source) => log.Add(clip);
    }
}
