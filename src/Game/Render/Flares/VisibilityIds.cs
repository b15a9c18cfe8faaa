using Vantra;

namespace QVX.Render;

/// <summary>Numbers of the lamps whose visibility is measured; one texel of the visibility map each.</summary>
public static class VisibilityIds
{
    public const int MaxCount = 1024;

    private sealed class Map
    {
        public readonly bool[] Used = new bool[MaxCount];
    }

    /// <summary>-1, with an error in the log, when all are taken.</summary>
    public static int Allocate()
    {
        var used = GameLoop.Current.Part<Map>().Used;
        var id = Array.IndexOf(used, false);
        if (id < 0) EngineLog.Error("Lens flares visibilityID limit exceeded");
        else used[id] = true;
        return id;
    }

    public static void Free(ref int visID)
    {
        if ((uint)visID < MaxCount) GameLoop.Current.Part<Map>().Used[visID] = false;
        visID = -1;
    }
}
