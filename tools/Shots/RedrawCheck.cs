using QVX;
using QVX.Render;
using SkiaSharp;
using Vantra;

namespace Shots;

/// <summary>
/// Finds movement that a window would not show, because it redraws a page only when something asks for it. Draws every frame, and
/// compares those that the window would have skipped with the last one that it would have shown.
/// </summary>
internal static class RedrawCheck
{
    private const double Frame = 1 / 60.0;
    private const int SettlingFrames = 240, WatchedFrames = 150;

    /// <summary>The largest difference of a colour channel, out of 255, that is not visible.</summary>
    private const int InvisibleDifference = 6;

    /// <returns>Whether the window would show all movement.</returns>
    public static bool Run(CatalogueEntry[] pages, Options options)
    {
        var isWell = true;
        foreach (var page in pages)
        {
            var (shown, worst, pixels, at) = Watch(page, options);
            isWell &= worst <= InvisibleDifference;
            Console.WriteLine($"{page.Address}: redrawn {shown * 60 / WatchedFrames} times a second{(worst > InvisibleDifference ? $"; misses changes of up to {worst}/255 in {pixels} pixels, first at {at}" : "")}");
        }
        return isWell;
    }

    private static (int, int, int, string) Watch(CatalogueEntry page, Options options)
    {
        using var host = new GameHost(GameApp.Title, options.Size.Width, options.Size.Height, offscreen: true);
        Quality.Settings.QualityLevel = options.Tier;
        if (page.IsScene) Scenes.Load(page.Address);
        else ScreenshotMaker.Place((SceneObject)page.Make());
        for (var i = 0; i < SettlingFrames; i++)
        {
            host.Step(Frame, draws: i % 20 == 0);
            Thread.Sleep(4); // contents are loaded on other threads
        }

        foreach (var crowd in Scenes.FindAll<SetInstancedValue>()) crowd.Enabled = false; // the crowd always moves, but not visibly
        var still = new IdleFrameSkipper(host.Loop);
        int shown = 0, worst = 0, pixels = 0;
        var at = "";
        SKBitmap? window = null;
        for (var i = 0; i < WatchedFrames; i++)
        {
            var isDue = false;
            host.Loop.Step(Frame, () =>
            {
                isDue = still.ShouldDraw();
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
            still.IgnoreChanges();
            var (difference, count, place) = window is null ? default : Compare(window, now);
            if (difference > InvisibleDifference && at == "") at = $"{place} in frame {i}";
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
            if (difference > InvisibleDifference) count++;
            if (difference > worst) (worst, place) = (difference, i / 4);
        }
        return (worst, count, $"{place % one.Width},{place / one.Width}");
    }
}
