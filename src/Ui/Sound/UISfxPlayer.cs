using QVX.Sound.Synthesis;
using QVX.UI;
using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>Plays the interface sounds that <see cref="UISfxMixer"/> receives.</summary>
public sealed class UISfxPlayer : Component, IUISfxPlayer
{
    private const float Inaudible = .01f;

    private (string? Sound, long Frame) _last;

    /// <param name="Clip">Name of a sound event.</param>
    public sealed record SoundMixer(UISfxType TypeSfx, string? Clip);

    [Authored] public required SoundBank Bank { get; init; }

    [Authored]
    public List<SoundMixer> Sounds { get; init; } =
    [
        new(UISfxType.Button, EventNames.Button), new(UISfxType.Show, EventNames.Show), new(UISfxType.Close, EventNames.Close),
    ];

    public string? GetClip(UISfxType type) => Sounds.Find(sound => sound.TypeSfx == type)?.Clip;

    public void PlaySfx(UISfxType type) => Play(GetClip(type));

    public void Play(string? sound)
    {
        // Screens often open and close together; playing their sound several times in a frame would only make it louder.
        if (_last == (sound, Frame.Number)) return;
        _last = (sound, Frame.Number);
        SoundEvents.Post(sound, Object);
    }

    public void PlayClip(string clip, float volume, SceneObject? source)
    {
        if (!SoundSettings.Current.IsSoundEnabled || volume < Inaudible || CueClips.Find(clip) is not { } found) return;
        if (source.Exists()) source.GetOrAdd<AudioSource>().PlayOneShot(found, volume);
        else Playback.PlayOnce(found, volume);
    }

    protected override void OnWake()
    {
        UISfxMixer.Player = this;
        _ = Bank.LoadAsync();
    }

    protected override void OnDestroy()
    {
        if (UISfxMixer.Player == this) UISfxMixer.Player = null;
        Bank.Unload();
    }
}
