namespace Vantra;

/// <summary>Names of the 32 layers, by which cameras choose what they draw. The game defines them once.</summary>
public static class Layers
{
    private static readonly string?[] Names = new string?[32];

    public const uint All = uint.MaxValue;

    public static void Define(int layer, string name) => Names[layer] = name;

    public static string Name(int layer) => Names[layer] ?? "";

    /// <summary>-1 for an unknown name, with one line in the log.</summary>
    public static int Number(string name)
    {
        var layer = Array.IndexOf(Names, name);
        if (layer < 0) EngineLog.Error($"There is no layer \"{name}\".");
        return layer;
    }

    /// <summary>One bit a layer; unknown names add none.</summary>
    public static uint Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0u;
        foreach (var name in names)
            if (Number(name) is >= 0 and var layer) mask |= 1u << layer;
        return mask;
    }
}
