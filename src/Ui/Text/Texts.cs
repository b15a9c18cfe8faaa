using Vantra;
using Vantra.Ui;

namespace QVX;

internal static class Texts
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content", "locales");

    /// <summary>Loads all texts, which takes a few milliseconds, before the first label needs one.</summary>
    [BeforeFirstWake]
    private static void Load() => Locales.Load(Folder);
}
