using QVX.Sound;
using Vantra;
using Vantra.Audio;
using Vyro;

namespace QVX.Tests.Audio;

public class ClipSoundTests
{
    [Theory, InlineData(2, .5f), InlineData(20, 0)]
    public void ASourceBesideTheStripIsHeardByItsDistanceAlongTheStrip(float x, float expected)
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
        crowd.SetPlayers(car.Get<VYROCar>()!, null); // starts by itself when the car is near enough
        recording.Run(.5);

        var source = crowd.Get<AudioSource>()!;
        Assert.Equal((expected, expected > 0), (source.Volume, source.IsPlaying));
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
