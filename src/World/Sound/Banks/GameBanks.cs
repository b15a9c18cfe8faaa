using QVX.Sound.Synthesis;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>Sound banks that do not belong to a single car, one per file.</summary>
public static partial class GameBanks
{
    internal static Play Once(ClipSet clips, string? bus = null, float reach = 0) => new(Source(clips, bus, reach));

    internal static SoundSource Source(ClipSet clips, string? bus = null, float reach = 0) =>
        new(clips.Name, _ => new ClipSignal(clips.Next())) { Bus = bus, Reach = reach, Prepare = () => _ = clips.Clips };
}
