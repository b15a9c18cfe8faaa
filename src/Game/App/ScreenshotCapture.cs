using System.Globalization;
using QVX.Files;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>F12 keeps what is on the screen among the player's pictures.</summary>
internal sealed class ScreenshotCapture : Component
{
    private const Key CaptureKey = Key.F12;

    [Authored] public string Folder { get; init; } = "";

    /// <summary>One for the whole run.</summary>
    public static void Create()
    {
        if (Scenes.Find<ScreenshotCapture>() is not null) return;
        var pictures = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures);
        Scenes.Kept.Add(new SceneObject("screenshots")
        {
            new ScreenshotCapture { Folder = pictures.Length > 0 ? Path.Combine(pictures, GameApp.Title) : Path.Combine(AppData.Folder.Path, "Recordings") },
        });
    }

    /// <returns>Where it lies; null when it could not be kept.</returns>
    public async Task<string?> CaptureScreenshot()
    {
        await Frame.End(); // later the window has taken the picture away
        var picture = new Texture2D(1, 1);
        picture.Read(null);
        var path = Path.Combine(Folder, DateTime.Now.ToString("yyyy-MM-dd_H.mm.ss", CultureInfo.InvariantCulture) + ".png");
        try
        {
            await Task.Run(() => Save(picture, path));
            UISfxMixer.Play(UISfxType.Close);
            EngineLog.Info($"Screenshot saved to {path}");
            return path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The screenshot was not saved: {e.Message}");
            return null;
        }
        finally
        {
            picture.DestroyNow();
        }
    }

    protected override void Update()
    {
        if (Input.WentDown(CaptureKey)) CaptureScreenshot().Forget();
    }

    private static void Save(Texture2D picture, string path)
    {
        for (var i = 3; i < picture.Pixels.Length; i += 4) picture.Pixels[i] = byte.MaxValue; // what stands there is meant for effects
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        SafeFile.Write(path, picture.EncodePng());
    }
}
