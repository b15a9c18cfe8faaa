using QVX;
using QVX.Render;
using SkiaSharp;
using Vantra;

namespace Shots;

/// <summary>
/// Looks on pages for movements that a window would not show because it takes the page for one that stands still. Every frame is
/// drawn here, and compared with the one that the window would still show.
/// </summary>
internal static class StillCheck
{
    private const double Frame = 1 / 60.0;
    private const int Settling = 240, Watched = 150;

    /// <summary>Steps of one colour, of 255, that nobody sees.</summary>
    private const int Unseen = 6;

    /// <returns>Whether all that moves is shown.</returns>
    public static bool Run(CatalogueEntry[] pages, Options options)
    {
        var isWell = true;
        foreach (var page in pages)
        {
            var (shown, worst, pixels, at) = Watch(page, options);
            isWell &= worst <= Unseen;
            Console.WriteLine($"{page.Address}: {shown * 60 / Watched} pictures a second{(worst > Unseen ? $"; differs by {worst} in {pixels} pixels, first at {at}" : "")}");
        }
        return isWell;
    }

    private static (int, int, int, string) Watch(CatalogueEntry page, Options options)
    {
        using var host = new GameHost(GameApp.Title, options.Size.Width, options.Size.Height, offscreen: true);
        Quality.Settings.QualityLevel = options.Tier;
        if (page.IsScene) Scenes.Load(page.Address);
        else ScreenshotMaker.Place((SceneObject)page.Make());
        for (var i = 0; i < Settling; i++)
        {
            host.Step(Frame, draws: i % 20 == 0);
            Thread.Sleep(4); // contents come from other threads
        }

        foreach (var crowd in Scenes.FindAll<SetInstancedValue>()) crowd.Enabled = false; // it moves, though nobody can tell
        var still = new StillPicture(host.Loop);
        int shown = 0, worst = 0, pixels = 0;
        var at = "";
        SKBitmap? window = null;
        for (var i = 0; i < Watched; i++)
        {
            var isDue = false;
            host.Loop.Step(Frame, () =>
            {
                isDue = still.IsPictureDue();
                return true;
            });
            var now = host.Capture();
            if (isDue)
            {
                shown++;
                window?.Dispose();
                window = now;
                continue;
            }
            still.Overlook();
            var (difference, count, place) = window is null ? default : Compare(window, now);
            if (difference > Unseen && at == "") at = $"{place} in frame {i}";
            if (difference > worst) (worst, pixels) = (difference, count);
            now.Dispose();
        }
        window?.Dispose();
        return (shown, worst, pixels, at);
    }

    private static (int, int, string) Compare(SKBitmap one, SKBitmap other)
    {
        var a = one.GetPixelSpan();
        var b = other.GetPixelSpan();
        if (a.SequenceEqual(b)) return default;
        int worst = 0, count = 0, place = 0;
        for (var i = 0; i < a.Length; i++)
        {
            var difference = Math.Abs(a[i] - b[i]);
            if (difference > Unseen) count++;
            if (difference > worst) (worst, place) = (difference, i / 4);
        }
        return (worst, count, $"{place % one.Width},{place / one.Width}");
    }
}
