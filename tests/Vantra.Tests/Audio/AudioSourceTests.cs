using Vantra.Audio;

namespace Vantra.Tests.Audio;

public class AudioSourceTests
{
    private static readonly Clip Second = new("second", Enumerable.Repeat(.5f, Mixer.SampleRate).ToArray());

    [Fact]
    public void ASoundPlaysFromAPositionAndEndsByItself()
    {
        using var loop = new GameLoop();
        var recording = new Recording(loop, new Mixdown());
        var source = new AudioSource { Clip = Second, Time = .5f };
        Scenes.Active.Add(new SceneObject("radio") { source });

        source.Play();
        recording.Run(.25);
        Assert.Equal(.75, source.Time, .03);
        Assert.True(source.IsPlaying);
        recording.Run(.4);
        Assert.False(source.IsPlaying);
    }

    /// <summary>In a scene without an audio listener, the listener is the camera, not the one that only copies the picture to the screen.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void LoudnessDependsOnDistanceAndDirection(bool hasListener)
    {
        using var loop = new GameLoop();
        var recording = new Recording(loop, new Mixdown());
        var source = new AudioSource { Clip = Second, Loop = true, SpatialBlend = 1, MinDistance = 2, PlayOnAwake = true };
        var crowd = new SceneObject("crowd") { source };
        crowd.Transform.Position = new(8, 0, 0);
        var picture = new SceneObject("picture") { new Camera { Order = 10, CullingMask = 0 } };
        picture.Transform.Position = new(0, 1000, 0);
        Scenes.Active.Add(new SceneObject("ears") { hasListener ? new AudioListener() : new Camera() }, picture, crowd);
        recording.Run(.3);

        // A quarter as loud at four times the minimum distance, and quieter on the far side.
        Assert.Equal(.125, recording.Samples[^1], .01);
        Assert.InRange(recording.Samples[^2], .01, .06);
    }

    [Fact]
    public void WithoutAMixerEveryCallDoesNothing()
    {
        using var loop = new GameLoop();
        var source = new AudioSource { Clip = Second };
        Scenes.Active.Add(new SceneObject("radio") { source });
        source.Play();
        source.PlayOneShot(Second);
        SoundEvents.SetParameter("rpm", 1, source.Object);
        loop.Step(.1);

        Assert.False(source.IsPlaying);
        Assert.Equal(0u, SoundEvents.Post("anything", source.Object));
    }
}
