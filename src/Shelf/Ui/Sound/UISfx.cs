using QVX.UI;
using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>Plays interface sounds from clips, for scenes without sound events.</summary>
public sealed class UISfx : Component
{
    public sealed record Sound(UISfxType TypeSfx, Clip? Clip);

    [Authored] public required AudioSource Audio { get; init; }
    [Authored] public List<Sound> Sounds { get; init; } = [];

    public void Play(UISfxType type) => Audio.PlayOneShot(GetClip(type), SoundSettings.Current.SfxVolume);
    public Clip? GetClip(UISfxType type) => Sounds.Find(sound => sound.TypeSfx == type)?.Clip;
}
