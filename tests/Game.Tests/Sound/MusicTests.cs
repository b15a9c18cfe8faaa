using QVX.Race;
using QVX.Sound;
using QVX.Sound.Synthesis;
using QVX.Tutorial;
using QVX.UI;
using Vantra;
using Vantra.Audio;

namespace QVX.Tests.Audio;

public sealed class MusicTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly Recording _recording;

    public MusicTests()
    {
        GameApp.Register();
        _recording = new(_loop, new GameMix());
        AudioCore.Create();
    }

    private static MusicControllerMixer Music => MusicControllerMixer.Instance!;

    [Fact]
    public void TheMusicOfOnePlaceReplacesThatOfTheOther()
    {
        Music.PlayGarageMusic();
        _recording.Run(.1);
        var voices = _recording.Mixer.VoiceCount;
        Music.PlayGarageMusic();
        _recording.Run(.1);
        Assert.Equal(voices, _recording.Mixer.VoiceCount);
        Assert.True(MixerHelper.IsPlaying(EventNames.MusicGarage, Music.Object));

        Music.PlayRaceMusic();
        Assert.False(MixerHelper.IsPlaying(EventNames.MusicGarage, Music.Object));
        Assert.True(MixerHelper.IsPlaying(EventNames.MusicRace, Music.Object));
    }

    [Theory]
    [InlineData(Grade.EARLY, EventNames.EarlyLateShift)]
    [InlineData(Grade.OVERREV, EventNames.EarlyLateShift)]
    [InlineData(Grade.GOOD, EventNames.GoodShift)]
    [InlineData(Grade.PERFECT, EventNames.PerfectShift)]
    public void EveryShiftHasASoundForItsGrade(Grade grade, string cue)
    {
        Music.PlayGearSound(grade);
        Assert.True(MixerHelper.IsPlaying(cue, Music.Object));
    }

    [Fact]
    public void ScreensThatOpenTogetherOnlyHaveOneSound()
    {
        var player = (UISfxPlayer)UISfxMixer.Player!;
        player.Bank.Load();
        Span<SoundEvents.Playing> playing = new SoundEvents.Playing[10];
        for (var i = 0; i < 3; i++) UISfxMixer.Play(UISfxType.Close);
        Assert.Equal(1, SoundEvents.GetPlaying(player.Object, playing));
        _recording.Step(1 / 60.0);
        UISfxMixer.Play(UISfxType.Close);
        Assert.Equal(2, SoundEvents.GetPlaying(player.Object, playing));
    }

    [Fact]
    public void ThePlayersVolumesApplyToTheMix()
    {
        Music.PlayWinLose(isWin: true);
        SoundManager.Current.SetMusicVolume(0);
        SoundManager.Current.SetSfxVolume(0);
        _recording.Run(2); // the reverb fades

        Assert.InRange(_recording.Samples.TakeLast(9600).Max(Math.Abs), 0, 1e-4f);
    }

    [Fact]
    public void CarsAreSilentWhileTheRaceIsPaused()
    {
        var heard = _recording.RecordBus(GameMix.Engine);
        _recording.Mixer.Play(new(new ClipSignal(RaceCues.Go.Next(), loop: true), _recording.Mixer.Mixdown.Find(GameMix.Engine)));
        Assert.NotEqual(0, Loudest());
        TimeScaler.Hold();
        _recording.Run(.1);
        Assert.Equal(0, Loudest());
        TimeScaler.Release();
        Assert.NotEqual(0, Loudest());

        float Loudest()
        {
            var before = heard.Count;
            _recording.Run(1);
            return heard.Skip(before).Max(Math.Abs);
        }
    }

    /// <summary>Rain muffles the music, which must not continue in the menus.</summary>
    [Fact]
    public void TheEffectOfRainEndsWithTheRace()
    {
        var mix = new RecordingMixdown();
        Playback.Use(new(mix));
        var race = new RaceSound();
        race.SelectWeather(isWet: true);
        Assert.Equal(1, mix.Values[SoundParameters.Rain]);
        race.StopEnvironment();
        Assert.Equal(0, mix.Values[SoundParameters.Rain]);
    }

    private sealed class RecordingMixdown : Mixdown
    {
        public Dictionary<string, float> Values { get; } = [];
        protected override void Set(string parameter, float value) => Values[parameter] = value;
    }

    [Fact]
    public void AllStartPointsAreUsedBeforeOneIsRepeated()
    {
        var history = new StartPointsHistory(3);
        var rounds = Enumerable.Range(0, 20).Select(_ => Enumerable.Range(0, 3).Select(_ => history.NextIndex()).ToArray()).ToArray();

        Assert.All(rounds, round => Assert.Equal([0, 1, 2], round.Order()));
        Assert.All(rounds.Zip(rounds.Skip(1)), pair => Assert.NotEqual(pair.First[^1], pair.Second[0]));
        Assert.Equal(0, new StartPointsHistory(1).NextIndex());
    }

    public void Dispose() => _loop.Dispose();
}
