namespace Vantra;

/// <summary>The 32 layers by which cameras select what they draw. The game names those that it uses when it starts.</summary>
public static class Layers
{
    private static readonly string?[] Names = ["Default", .. new string?[31]];

    /// <summary>Gives the next free layer a name; a known name keeps its layer.</summary>
    public static int Define(string name)
    {
        lock (Names)
        {
            var known = Array.IndexOf(Names, name);
            if (known >= 0) return known;
            var free = Array.IndexOf(Names, null);
            if (free < 0) throw new InvalidOperationException($"No free layer is left for {name}");
            Names[free] = name;
            return free;
        }
    }

    /// <summary>Returns the number of a layer; -1, with an error in the log, when no layer has that name.</summary>
    public static int Find(string name)
    {
        var layer = Array.IndexOf(Names, name);
        if (layer < 0) Log.Error($"There is no layer \"{name}\".");
        return layer;
    }

    /// <summary>Returns the bits of these layers, for <see cref="Camera.CullingMask"/>.</summary>
    public static uint Mask(params ReadOnlySpan<int> layers)
    {
        var mask = 0u;
        foreach (var layer in layers)
            if (layer is >= 0 and < 32) mask |= 1u << layer;
        return mask;
    }
}
