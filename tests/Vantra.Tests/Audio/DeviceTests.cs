using Vantra.Audio;
using static SDL.SDL3;

namespace Vantra.Tests.Audio;

[Collection("window")]
public class DeviceTests
{
    private static readonly Clip Short = new("short", new float[480]);

    [Fact]
    public void ADeviceRequestsSamplesByItself()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8); // consumes samples in real time without playing them
        using var loop = new GameLoop();
        Playback.Open(new Mixdown());
        Assert.True(Playback.IsLive);

        var voice = new Voice(new ClipSignal(Short), Playback.Mixer!.Mixdown.Effects);
        Playback.Mixer.Play(voice);
        Assert.True(SpinWait.SpinUntil(() => voice.IsOver, 120_000));
    }

    [Fact]
    public void AMachineWithoutADeviceStaysSilent()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "there is none"u8);
        using var loop = new GameLoop();
        var lines = new List<string>();
        GameLoop.Logged += message => lines.Add(message.Text);
        Playback.Open(new Mixdown());

        Assert.Null(Playback.Mixer);
        Assert.Contains("sound", Assert.Single(lines));
    }
}
