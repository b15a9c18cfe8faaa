using QVX.Render;
using Vantra;

namespace QVX.Tests;

[Collection("window")]
public sealed class SpectatorTests : IDisposable
{
    private readonly GameHost _host = new("test", 320, 180, offscreen: true);

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Spectators are expensive to draw. They are only drawn while the camera hardly moves; at speed, a cheap blur takes their exact
    /// places.
    /// </summary>
    [Fact]
    public void AtSpeedTheStandsAreFullWithoutDrawingSpectators()
    {
        var camera = new Camera { Far = 1500, Near = .2f };
        foreach (var part in WorldScenes.Strip(camera)) Scenes.Active.Add(part);
        WorldScenes.LookDownTheStrip(camera, -8);

        var (people, blurred) = Count(speed: 0);
        Assert.True(people > 1000 && blurred > 100, $"{people} {blurred}");
        var (peopleAtSpeed, blurredAtSpeed) = Count(speed: 50);
        Assert.Equal(0, peopleAtSpeed);
        Assert.Equal(people + blurred, blurredAtSpeed, .02 * blurredAtSpeed);
    }

    private (long People, long Blurred) Count(float speed)
    {
        Graphics.Globals.Set("_Speed", speed);
        _host.Step(.016);
        var stands = Graphics.CountDraws(() => _host.Step(.016)).Where(draw => draw.Shader == "World/Crowd")
            .ToLookup(draw => draw.Textures.Any(texture => texture.Name == "spectators"), draw => draw.Pixels);
        return (stands[true].Sum(), stands[false].Sum());
    }
}
