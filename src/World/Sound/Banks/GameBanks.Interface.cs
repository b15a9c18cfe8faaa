using System.Reflection;
using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace QVX.Sound;

public static partial class GameBanks
{
    /// <summary>All of <see cref="InterfaceSounds"/>.</summary>
    public static readonly SoundBank Interface = new("interface", () => new()
    {
        Events =
        [
            .. typeof(InterfaceSounds).GetFields(BindingFlags.Static | BindingFlags.NonPublic)
                .SelectMany(field => (SoundEvent[])field.GetValue(null)!),
        ],
    });
}

/// <summary>What screens let sound. Each area of the game has a file with a list of its own.</summary>
internal static partial class InterfaceSounds
{
    private static readonly SoundEvent[] Controls =
    [
        Press(EventNames.Button, InterfaceCues.Click), Press(EventNames.MainButton, InterfaceCues.Main), Press(EventNames.Back, InterfaceCues.Back),
        Press(EventNames.Disabled, InterfaceCues.Refused), Press(EventNames.Show, InterfaceCues.Show), Press(EventNames.Close, InterfaceCues.Close),
    ];

    private static SoundEvent Press(string name, ClipSet clips) => new(name, GameBanks.Once(clips, GameMix.Interface));
}
