using QVX.Sound;
using Vantra;
using Vantra.Audio;
using Vyro;

namespace QVX.Tests.Audio;

public class ClipSoundTests
{
    private static readonly RangeRPM Range = new()
    {
        CurvePoints =
        [
            new() { Rpm = 1000, Volume = 0, Pitch = .5f, UseLoadOnPitch = true, LoadMult = .2f }, new() { Rpm = 2000, Volume = 1, Pitch = 1 },
            new() { Rpm = 4000, Volume = 0, Pitch = 2 },
        ],
    };

    [Theory]
    [InlineData(999, null, null)]
    [InlineData(1000, 0f, .7f)]
    [InlineData(1500, .5f, .95f)]
    [InlineData(2000, 1f, 1f)]
    [InlineData(3000, .5f, 1.5f)]
    [InlineData(4000, null, null)]
    public void ARecordingServesItsRevs(float rpm, float? volume, float? pitch)
    {
        var blend = Range.Blend(rpm, load: 1);
        Assert.Equal((volume, pitch), (blend?.Volume, blend?.Pitch));
    }

    [Theory, InlineData(2, .5f), InlineData(20, 0)]
    public void ASourceBesideTheStripIsHeardByTheWayAlongIt(float x, float expected)
    {
        using var loop = new GameLoop();
        var recording = new Recording(loop, new Mixdown());
        var car = new SceneObject("car") { new VYROCar { AutoSimulation = false } };
        var crowd = new EnvironmentSound
        {
            Sound = new("crowd", new float[Mixer.SampleRate]), Distance = 4, Loop = true,
            VolumeBySpeed = Curve.Constant(1), VolumeByDistance = Curve.Linear((0, 1), (1, 0)),
        };
        Scenes.Active.Add(car, new SceneObject("stand") { crowd });
        car.Transform.Position = new(x, 50, 50);
        crowd.SetPlayers(car.Get<VYROCar>()!, null); // it begins by itself, when the car is near enough
        recording.Run(.5);

        var source = crowd.Get<AudioSource>()!;
        Assert.Equal((expected, expected > 0), (source.Volume, source.IsPlaying));
    }

    [Fact]
    public void TheMusicOfASceneFollowsTheVolumeOfMusicAlone()
    {
        using var loop = new GameLoop();
        var mix = new GameMix();
        var recording = new Recording(loop, mix);
        var tone = new Clip("tone", [.. Enumerable.Range(0, Mixer.SampleRate).Select(i => .5f * MathF.Sin(.1f * i))]);
        Scenes.Active.Add(new SceneObject("radio") { new AudioSource { Clip = tone }, new MusicController { PlayOnAwake = true } });

        mix.Effects.Volume = 0;
        recording.Run(.5);
        Assert.InRange(recording.Samples.TakeLast(4800).Max(Math.Abs), .3f, .6f);
        mix.Music.Volume = 0;
        recording.Run(.5);
        Assert.InRange(recording.Samples.TakeLast(4800).Max(Math.Abs), 0, 1e-4f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ASourceThatPlaysOnceStaysSilentAfterwards(bool playOnce)
    {
        using var loop = new GameLoop();
        var recording = new Recording(loop, new Mixdown());
        var horn = new EnvironmentSound { Sound = new("horn", new float[Mixer.SampleRate / 10]), PlayOnce = playOnce };
        Scenes.Active.Add(new SceneObject("gate") { horn });
        horn.Play();
        recording.Run(.5);
        horn.Play();
        Assert.Equal(!playOnce, horn.Get<AudioSource>()!.IsPlaying);
    }
}
