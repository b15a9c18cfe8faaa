using Vantra;
using Vantra.Ui;

namespace QVX;

internal static class Texts
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content", "locales");

    /// <summary>A few milliseconds, before any label asks for its text.</summary>
    [BeforeFirstWake]
    private static void Load() => Locales.Load(Folder);
}
