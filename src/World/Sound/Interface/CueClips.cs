using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>Sounds that animations start at their own times, by name.</summary>
public static class CueClips
{
    private static readonly ClipSet[] Sets =
    [
        InterfaceCues.Coin, InterfaceCues.Reward, InterfaceCues.Message, InterfaceCues.Show, InterfaceCues.Main, RaceCues.Shift,
    ];

    /// <summary>Returns a clip by its name: "coin", "reward", "message", "show", "main", "clack".</summary>
    public static Clip? Find(string name)
    {
        var set = Array.Find(Sets, set => set.Name == name);
        if (set is null) Log.Warning($"Unknown sound \"{name}\" in an animation.");
        return set?.Next();
    }
}
