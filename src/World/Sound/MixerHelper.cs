using Vantra;
using Vantra.Audio;

namespace QVX.Sound;

/// <summary>Tells whether an event is playing on an object; only the object's ten latest sounds are checked.</summary>
public static class MixerHelper
{
    public static bool IsEventPlayingOnObject(uint eventId, SceneObject? target)
    {
        Span<SoundEvents.Playing> playing = stackalloc SoundEvents.Playing[10];
        foreach (var sound in playing[..SoundEvents.GetPlaying(target, playing)])
            if (sound.EventId == eventId) return true;
        return false;
    }

    public static bool IsEventPlayingOnObject(string eventName, SceneObject? target) => IsEventPlayingOnObject(SoundEvents.IdOf(eventName), target);

    public static bool IsPlaying(string? eventName, SceneObject? target) => eventName is not null && IsEventPlayingOnObject(eventName, target);
}
