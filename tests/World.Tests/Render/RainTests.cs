using System.Numerics;
using QVX.Render;
using Util;
using Vantra;

namespace QVX.Tests;

public sealed class RainTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public RainTests() => Catalogue.Add(typeof(RainController).Assembly);

    public void Dispose() => _loop.Dispose();

    [Theory, InlineData(QualityLevel.Low, false), InlineData(QualityLevel.Medium, true)]
    public void RainReducesColoursUntilItEndsAndLowQualityHasNoDropsOnTheLens(QualityLevel tier, bool hasDrops)
    {
        Quality.Settings.QualityLevel = tier;
        var chain = new PostProcessor { Enabled = false, SaturationFactor = .8f };
        Scenes.Active.Add(new SceneObject("chain") { chain });
        var rain = (SceneObject)Catalogue.Find("DownTown/Rain_Scene")!.Make();
        Scenes.Active.Add(rain);
        rain.Get<RainController>()!.Init(null, chain, null);

        Assert.NotEqual(.8f, chain.SaturationFactor);
        Assert.Equal(hasDrops, rain.Components.Any(part => part.GetType().Name == "ScreenDrops"));
        rain.DestroyNow();
        Assert.Equal(.8f, chain.SaturationFactor);
    }

    [Theory]
    [InlineData(40, 1.2f, 5, 53)]
    [InlineData(40, 1.2f, 15, 60)]
    [InlineData(2, 1, 0, 3)]
    public void AWidenedFieldOfViewStaysWithinItsLimits(float fieldOfView, float factor, float more, float expected)
    {
        var camera = new VirtualCamera { Lens = new(fieldOfView) };
        Scenes.Active.Add(new SceneObject("camera") { camera, new VirtualCameraFovMultiplier { MultiplierFOV = factor, AdditiveFOV = more } });
        Assert.Equal(expected, camera.Evaluate(0).Lens.FieldOfView);
    }

    [Fact]
    public void TheFogOfASceneDisappearsWithIt()
    {
        var fog = new FogController { OriginalSettings = new(Color.Black, Color.White, 100, 400), RainSettings = new(Color.White, Color.Black, 0, 200) };
        var scene = new SceneObject("fog") { fog };
        Scenes.Active.Add(scene);
        fog.Init(new Camera(), isWetAsphalt: false);
        Assert.Equal(new Vector4(.25f, .0025f, .55f, 1), Graphics.Globals.GetVector("FogParams"));
        fog.Init(new Camera(), isWetAsphalt: true);
        Assert.Equal(.005f, Graphics.Globals.GetVector("FogParams").Y);
        scene.DestroyNow();
        Assert.False(Graphics.Globals.Contains("FogParams"));
    }
}
