using Vantra;

namespace QVX;

public static class MemoryCleaner
{
    /// <summary>Lets go of what no scene needs any more. The game goes on meanwhile.</summary>
    public static void CleanMemory() => Assets.ReleaseUnused().Forget();
}
