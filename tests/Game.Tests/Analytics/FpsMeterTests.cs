using Common;
using Game.Debug;
using Vantra;

namespace QVX.Tests.Analytics;

public sealed class FpsMeterTests
{
    [Fact]
    public void RatesCoverTheLatestFrames()
    {
        using var loop = new GameLoop();
        var meter = new FpsMeter();
        for (var i = 0; i < 210; i++) meter.Measure(.02f);
        meter.Measure(0);
        meter.Measure(.04f);
        Assert.Equal((25, 49.875f, 25, 50), (MathF.Round(FpsMeter.CurrentFps), MathF.Round(FpsMeter.AvgFps, 3), MathF.Round(FpsMeter.MinFps), MathF.Round(FpsMeter.MaxFps)));

        for (var i = 0; i < 306; i++) meter.Measure(1 / 60f);
        Assert.Equal(60, MathF.Round(FpsMeter.MinFps)); // after 5 s the dip is forgotten
    }

    /// <summary>The game measures its frame rate all the time, and the overlay does so again.</summary>
    [Fact]
    public void ADipIsRememberedAsLongWithASecondMeter()
    {
        using var loop = new GameLoop();
        var meters = new[] { new FpsMeter(), new FpsMeter() };
        Run(240, 1 / 60f);
        Run(1, .1f);
        Run(240, 1 / 60f);
        Assert.Equal(10, MathF.Round(FpsMeter.MinFps));

        void Run(int frames, float seconds)
        {
            for (var i = 0; i < frames; i++)
                foreach (var meter in meters) meter.Measure(seconds);
        }
    }

    [Fact]
    public void ColoursShowHowSmoothTheGameRuns() =>
        Assert.Equal([new Color(0, 1, 0), new(1, .92156863f, .015686275f), new(1, .92156863f, .015686275f), new(1, 0, 0)], new[] { 25, 24.9f, 15, 14.9f }.Select(DebugFpsMeter.ColorOf));
}
