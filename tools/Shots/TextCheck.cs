using QVX;
using Vantra;
using Vantra.Ui;

namespace Shots;

/// <summary>
/// Finds texts that do not fit in some language. The interface is laid out, but never drawn: this needs no graphics device and takes
/// half a second for each page.
/// </summary>
internal static class TextCheck
{
    private const float SmallestScale = .75f;
    private const double Frame = 1 / 20.0;
    private const int MostFrames = 240, FramesBetween = 12, TimesTheSame = 4;

    /// <returns>Whether all texts fit.</returns>
    public static bool Run(CatalogueEntry[] pages, string[] languages)
    {
        int texts = 0, bad = 0;
        foreach (var page in pages)
            foreach (var language in languages)
                Run(page, language, (text, owner) =>
                {
                    texts++;
                    if (FaultOf(text) is not { } fault) return;
                    bad++;
                    Console.WriteLine($"{page.Address} {language}: {fault}: \"{text.Text.Replace('\n', '|')}\" ({owner.Object.Get<Localized>()?.Key ?? owner.Object.Path})");
                });
        Console.WriteLine($"{texts} texts on {pages.Length} pages in {languages.Length} languages, {bad} with faults");
        return bad == 0;
    }

    private static string? FaultOf(DrawnText text) =>
        text.LacksSign ? "the font lacks a character"
        : text.IsCut ? "cut off"
        : text.BreaksWord ? "broken inside a word"
        : text.Scale < SmallestScale - .001f ? $"at {text.Scale:P0} of its size"
        : null;

    private static void Run(CatalogueEntry page, string language, Action<DrawnText, Graphic> measured)
    {
        using var loop = new GameLoop();
        ScreenshotMaker.Speak(language);
        if (page.IsScene) Scenes.Load(page.Address);
        else ScreenshotMaker.Place((SceneObject)page.Make());

        // Contents are loaded on other threads. The page is ready when the number of its texts no longer changes.
        for (int frame = 1, texts = 0, same = 0; frame < MostFrames && same < TimesTheSame; frame++)
        {
            loop.Step(Frame);
            Thread.Sleep(8);
            if (frame % FramesBetween != 0) continue;
            var now = 0;
            loop.Part<UserInterface>().MeasureTexts((_, _) => now++);
            same = now == texts && now > 0 ? same + 1 : 0;
            texts = now;
        }
        loop.Part<UserInterface>().MeasureTexts(measured);
    }
}
