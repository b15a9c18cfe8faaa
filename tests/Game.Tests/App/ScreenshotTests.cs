using Vantra;

namespace QVX.Tests;

public sealed class ScreenshotTests
{
    [Fact]
    public void AKeyPutsWhatIsSeenIntoAFolder()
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
}
