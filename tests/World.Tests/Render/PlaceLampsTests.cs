using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Tests;

public sealed class PlaceLampsTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    /// <summary>A lamp that a place leaves out would be dark there.</summary>
    [Theory]
    [InlineData("World/Strip")]
    [InlineData("World/Garage")]
    public void EveryPlaceSetsAllLampsUsedByShaders(string scene)
    {
        Catalogue.Add(typeof(WorldScenes).Assembly);
        Assert.True(Scenes.Load(scene));
        foreach (var lamp in (string[])["global_LightColor1", "global_LightColor2", "global_LightColor3", "global_SunColor"])
            Assert.True(Graphics.Globals.GetVector(lamp).AsVector3().Length() > 1, lamp);
        var sun = Graphics.Globals.GetVector("global_SunDirection").AsVector3();
        Assert.Equal(0, Vector3.Distance(new(.9915f, .0773f, .104f), sun), .001f); // low over the end of the strip
    }

    /// <summary>Places stay loaded while another one is visible, for example during a race on a dry road.</summary>
    [Fact]
    public void TheRoadIsAsWetAsTheVisiblePlaceSays()
    {
        var (wet, dry) = (StripWorld.Create(), StripWorld.Create(isDry: true));
        Scenes.Active.Add(wet);
        wet.SetActive(false);
        Scenes.Active.Add(dry);
        Assert.Equal(1, Graphics.Globals.GetFloat("_Dryness"));
        dry.SetActive(false);
        wet.SetActive(true);
        Assert.Equal(0, Graphics.Globals.GetFloat("_Dryness"));
    }
}
