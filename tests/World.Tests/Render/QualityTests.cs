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
    public void AMobileDeviceGetsTheTierThatItCanDraw(string name, string vendor, int width, int memory, QualityLevel tier) =>
        Assert.Equal(tier, QualityDetection.Choose(new(IsMobile: true, memory, name, vendor, width)));

    [Fact]
    public void ADesktopGetsHigh() =>
        Assert.Equal(QualityLevel.High, QualityDetection.Choose(new(IsMobile: false, 512, "mali-400", "", 4000)));

    [Theory]
    [InlineData(.03f, false, QualityLevel.Medium)]
    [InlineData(.03f, true, QualityLevel.High)]
    [InlineData(.016f, false, QualityLevel.High)]
    public void AMachineThatCannotKeepUpStepsDownUnlessItsPlayerChose(float frame, bool isChosen, QualityLevel tier)
    {
        using var loop = new GameLoop();
        Quality.Settings.QualityLevel = QualityLevel.High;
        Quality.Settings.IsQualityLevelSetByPlayer = isChosen;
        var watch = new TierWatch();
        for (var time = 0f; time < 3; time += frame) watch.Note(time is > .5f and < .55f ? .016f : frame);
        Assert.Equal(tier, Quality.Level);
    }

    [Theory]
    [InlineData("Adreno (TM) 430", GpuSeries.Adreno_4xx, 430)]
    [InlineData("Mali-T880", GpuSeries.Mali_Midgard, 880)]
    [InlineData("PowerVR SGX 544MP2", GpuSeries.PowerVR_5_XT, 544)]
    [InlineData("PowerVR Rogue GE8320", GpuSeries.PowerVR_6, -1)]
    [InlineData("llvmpipe", GpuSeries.Unknown, -1)]
    public void ADeviceIsSortedByItsName(string name, GpuSeries series, int model)
    {
        var info = new GpuInfo(name);

        Assert.Equal((series, model), (info.Series, info.Model));
    }
}
