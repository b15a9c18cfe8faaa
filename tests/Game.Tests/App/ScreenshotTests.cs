using SkiaSharp;
using Vantra;

namespace QVX.Tests;

[Collection("window")]
public sealed class ScreenshotTests
{
    [Fact]
    public void AKeySavesAScreenshotToAFolder()
    {
        using var game = new GameStage();
        var folder = Directory.CreateTempSubdirectory("screenshots-").FullName;
        try
        {
            Scenes.Active.Add(new SceneObject("camera") { new ScreenshotCapture { Folder = Path.Combine(folder, "game"), Key = Key.F11 } });
            Input.Feed(InputEvent.Press(Key.F11));
            game.Until(() => Directory.Exists(Path.Combine(folder, "game")) && Directory.GetFiles(Path.Combine(folder, "game"), "*.png") is [var file] && new FileInfo(file).Length > 0);
            game.Run(.5);
            Assert.Empty(game.Errors);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>This must hold even if the camera's background is transparent.</summary>
    [Fact]
    public void ScreenshotsAreOpaque()
    {
        using var host = new GameHost("test", 64, 36, offscreen: true);
        var folder = Path.Combine(AppData.Folder.Path, "pictures");
        var capture = new ScreenshotCapture { Folder = folder };
        Scenes.Active.Add(new SceneObject("camera") { new Camera { Background = Color.Red.WithAlpha(0) }, capture });
        host.Step(.1);
        capture.CaptureScreenshot();
        SKBitmap? kept = null;
        for (var i = 0; i < 5000 && kept is null; i++)
        {
            host.Step(1 / 60.0);
            if (Directory.Exists(folder) && Directory.GetFiles(folder) is [var file]) kept = SKBitmap.Decode(file);
        }
        Assert.Equal(SKColors.Red, kept?.GetPixel(32, 18));
        kept?.Dispose();
    }
}
