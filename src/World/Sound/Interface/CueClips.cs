using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>Sounds that animations time by themselves, by name.</summary>
public static class CueClips
{
    private static readonly ClipSet[] Sets =
    [
        InterfaceCues.Coin, InterfaceCues.Reward, InterfaceCues.Message, InterfaceCues.Show, InterfaceCues.Main, RaceCues.Shift,
    ];

    /// <summary>"coin", "reward", "message", "show", "main", "clack".</summary>
    public static Clip? Find(string name)
    {
        var set = Array.Find(Sets, set => set.Name == name);
        if (set is null) Log.Warning($"There is no sound \"{name}\" for animations.");
        return set?.Next();
    }
}
