using SkiaSharp;
using Vantra;

namespace QVX.Tests;

[Collection("window")]
public sealed class ScreenshotTests
{
    [Fact]
    public async Task WhatIsOnTheScreenIsKeptAsItIsSeen()
    {
        using var host = new GameHost("test", 64, 36, offscreen: true);
        var capture = new ScreenshotCapture { Folder = Path.Combine(AppData.Folder.Path, "pictures") };
        Scenes.Active.Add(new SceneObject("camera") { new Camera { Background = Color.Red.WithAlpha(0) }, capture });
        host.Step(.1);
        var taking = capture.CaptureScreenshot();
        while (!taking.IsCompleted) host.Step(1 / 60.0);
        using var kept = SKBitmap.Decode(await taking);
        Assert.Equal((64, 36, SKColors.Red), (kept.Width, kept.Height, kept.GetPixel(32, 18)));
    }
}
