using Vantra;

namespace QVX;

public static class MemoryCleaner
{
    /// <summary>Releases assets that no scene uses any more, in the background.</summary>
    public static void CleanMemory() => Assets.ReleaseUnused().Forget();
}
