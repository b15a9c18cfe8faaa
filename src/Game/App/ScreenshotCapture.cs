using System.Globalization;
using Vantra;
using Vantra.Ui;

namespace QVX;

/// <summary>Saves a screenshot to the player's pictures on F12, and confirms it with a flash.</summary>
public sealed class ScreenshotCapture : Component
{
    private const float FlashSeconds = .25f;

    [Authored] public Key Key { get; init; } = Key.F12;

    /// <summary>Folder for the screenshots; tests use one of their own.</summary>
    [Authored]
    public string Folder { get; init; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.Create), GameApp.Title);

    public void CaptureScreenshot() => StartRoutine(Capture());

    [BeforeFirstWake]
    private static void Begin() => Scenes.Persistent.Add(new SceneObject("screenshots") { new ScreenshotCapture() });

    protected override void Update()
    {
        if (Input.WentDown(Key)) CaptureScreenshot();
    }

    private IEnumerator<Wait> Capture()
    {
        yield return Frame.End();
        var picture = new Texture2D(1, 1);
        picture.Read(null);
        var path = Path.Combine(Folder, DateTime.Now.ToString("yyyy-MM-dd_H.mm.ss", CultureInfo.InvariantCulture) + ".png");
        yield return Task.Run(() =>
        {
            for (var i = 3; i < picture.Pixels.Length; i += 4) picture.Pixels[i] = byte.MaxValue; // the alpha channel holds data for effects, not transparency
            Directory.CreateDirectory(Folder);
            File.WriteAllBytes(path, picture.EncodePng());
        });
        picture.DestroyNow();
        Log.Info($"Screenshot saved to {path}");

        var light = new UiGroup();
        var flash = new SceneObject("flash") { new Canvas { Order = int.MaxValue, TakesPointer = false }, light, new SceneObject("white") { new Panel { Role = BoxStyle.Flat(Color.White) } } };
        Object.Add(flash);
        for (var left = FlashSeconds; left > 0; left -= GameTime.UnscaledDelta)
        {
            light.Opacity = .6f * left / FlashSeconds;
            yield return Frame.Next();
        }
        flash.DestroyNow();
    }
}
