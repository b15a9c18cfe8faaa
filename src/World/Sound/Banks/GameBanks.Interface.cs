using System.Reflection;
using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace QVX.Sound;

public static partial class GameBanks
{
    /// <summary>All events of <see cref="InterfaceSounds"/>.</summary>
    public static readonly SoundBank Interface = new("interface", () => new()
    {
        Events =
        [
            .. typeof(InterfaceSounds).GetFields(BindingFlags.Static | BindingFlags.NonPublic)
                .SelectMany(field => (SoundEvent[])field.GetValue(null)!),
        ],
    });
}

/// <summary>The sounds of screens. Each area of the game has a file with its own list.</summary>
internal static partial class InterfaceSounds
{
    private static readonly SoundEvent[] Controls =
    [
        Press(EventNames.Button, InterfaceCues.Click), Press(EventNames.MainButton, InterfaceCues.Main), Press(EventNames.Back, InterfaceCues.Back),
        Press(EventNames.Disabled, InterfaceCues.Refused), Press(EventNames.Show, InterfaceCues.Show), Press(EventNames.Close, InterfaceCues.Close),
    ];

    private static SoundEvent Press(string name, ClipSet clips) => new(name, GameBanks.Once(clips, GameMix.Interface));
}
