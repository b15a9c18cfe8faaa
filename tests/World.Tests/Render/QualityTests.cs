using QVX.Render;
using Vantra;

namespace QVX.Tests;

public class QualityTests
{
    [Theory]
    [InlineData("adreno (tm) 540", "", 1920, 4096, QualityLevel.High)]
    [InlineData("adreno (tm) 530", "", 2400, 4096, QualityLevel.Medium)]
    [InlineData("adreno (tm) 512", "", 1920, 4096, QualityLevel.Medium)]
    [InlineData("adreno (tm) 512", "", 2400, 4096, QualityLevel.Low)]
    [InlineData("Adreno (TM) 640", "", 2400, 4096, QualityLevel.High)]
    [InlineData("adreno (tm) 619", "", 1920, 4096, QualityLevel.Low)]
    [InlineData("adreno (tm) 640", "", 1920, 1024, QualityLevel.Low)]
    [InlineData("adreno (tm) 640", "", 1920, 1025, QualityLevel.High)]
    [InlineData("mali-g72 mp3", "", 2400, 4096, QualityLevel.High)]
    [InlineData("mali-g52", "", 2400, 4096, QualityLevel.Medium)]
    [InlineData("mali-g57", "", 2400, 4096, QualityLevel.Low)]
    [InlineData("mali-t880 mp4", "", 2400, 4096, QualityLevel.Medium)]
    [InlineData("mali-t830", "", 2400, 4096, QualityLevel.Low)]
    [InlineData("mali-400 mp", "", 1920, 4096, QualityLevel.Low)]
    [InlineData("unknown", "ARM", 1920, 4096, QualityLevel.Low)]
    [InlineData("powervr gm9220", "", 1920, 4096, QualityLevel.High)]
    [InlineData("powervr gm9220", "", 2560, 4096, QualityLevel.Medium)]
    [InlineData("powervr gt7600", "", 2560, 4096, QualityLevel.Low)]
    [InlineData("nvidia tegra 3", "", 1280, 4096, QualityLevel.Low)]
    [InlineData("nvidia tegra", "", 1920, 4096, QualityLevel.Medium)]
    [InlineData("something new", "", 3000, 4096, QualityLevel.Medium)]
    public void AMobileDeviceGetsTheQualityThatItCanRender(string name, string vendor, int width, int memory, QualityLevel tier) =>
        Assert.Equal(tier, QualityDetection.Choose(new(IsMobile: true, memory, name, vendor, width)));

    [Fact]
    public void ADesktopGetsHighQuality() =>
        Assert.Equal(QualityLevel.High, QualityDetection.Choose(new(IsMobile: false, 512, "mali-400", "", 4000)));

    [Theory]
    [InlineData("Mesa Intel(R) UHD Graphics 620 (KBL GT2)", QualityLevel.Medium)]
    [InlineData("Intel(R) Arc(TM) Graphics", QualityLevel.Medium)]
    [InlineData("Intel(R) Arc(TM) A770 Graphics", QualityLevel.High)]
    [InlineData("AMD Radeon Graphics (radeonsi, renoir, LLVM 17.0.6)", QualityLevel.Medium)]
    [InlineData("AMD Radeon(TM) Vega 8 Graphics", QualityLevel.Medium)]
    [InlineData("AMD Radeon 780M Graphics", QualityLevel.Medium)]
    [InlineData("AMD Radeon RX 6600 (radeonsi, navi23)", QualityLevel.High)]
    [InlineData("NVIDIA GeForce GTX 1650/PCIe/SSE2", QualityLevel.High)]
    public void AnIntegratedGpuGetsMediumQualityAndAGraphicsCardHigh(string name, QualityLevel tier) =>
        Assert.Equal(tier, QualityDetection.Choose(new(IsMobile: false, 4096, name, "", 1920)));

    [Theory]
    [InlineData(.03f, 1.5f, false, QualityLevel.Medium, 1)]
    [InlineData(.03f, 3, false, QualityLevel.Medium, .8f)]
    [InlineData(.03f, 3, true, QualityLevel.High, 1)]
    [InlineData(.016f, 3, false, QualityLevel.High, 1)]
    [InlineData(2, 2, false, QualityLevel.High, 1)]
    public void QualityIsReducedOnASlowMachineUnlessThePlayerSelectedIt(float frame, float seconds, bool isChosen, QualityLevel tier, float worldShare)
    {
        using var loop = new GameLoop();
        Quality.Settings.QualityLevel = QualityLevel.High;
        Quality.Settings.IsQualityLevelSetByPlayer = isChosen;
        var watch = new AdaptiveQuality();
        for (var time = 0f; time < seconds; time += frame) watch.AddFrame(time is > .3f and < .35f ? .016f : frame);
        Assert.Equal((tier, worldShare), (Quality.Level, Quality.RenderScale));
    }

    [Fact]
    public void APlaceThatIsShownAgainUsesTheCurrentQuality()
    {
        using var loop = new GameLoop();
        Quality.Settings.QualityLevel = QualityLevel.High;
        var camera = new Camera();
        var place = new SceneObject("place") { new SceneObject("focus") { new DepthOfFieldEffect() }, WorldScenes.Stage(camera) };
        Scenes.Active.Add(place);
        var (samples, width) = (camera.Target!.Samples, camera.Target.Width);

        place.SetActive(false);
        var watch = new AdaptiveQuality();
        for (var i = 0; i < 100; i++) watch.AddFrame(.03f); // reduces the quality to medium, and then the resolution
        place.SetActive(true);

        Assert.True(camera.Target.Samples < samples && camera.Target.Width < width);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void AFloorWithoutAReflectionGetsOneWhenTheQualityRises(bool waitsHidden)
    {
        using var loop = new GameLoop();
        Quality.Settings.QualityLevel = QualityLevel.Low;
        var mirror = new PlanarReflection();
        var place = new SceneObject("place") { mirror };
        Scenes.Active.Add(WorldScenes.Stage(new()), place);

        place.SetActive(!waitsHidden);
        GraphicsController.ActiveInstance!.ApplyQuality(QualityLevel.High, overrideAuto: true);
        place.SetActive(true);

        Assert.True(mirror.Enabled);
    }

    [Theory]
    [InlineData("Adreno (TM) 430", GpuSeries.Adreno_4xx, 430)]
    [InlineData("Mali-T880", GpuSeries.Mali_Midgard, 880)]
    [InlineData("PowerVR SGX 544MP2", GpuSeries.PowerVR_5_XT, 544)]
    [InlineData("PowerVR Rogue GE8320", GpuSeries.PowerVR_6, -1)]
    [InlineData("llvmpipe", GpuSeries.Unknown, -1)]
    public void AGpuIsClassifiedByItsName(string name, GpuSeries series, int model)
    {
        var info = new GpuInfo(name);

        Assert.Equal((series, model), (info.Series, info.Model));
    }
}
