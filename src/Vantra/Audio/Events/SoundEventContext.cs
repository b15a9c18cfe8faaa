/*
 * Lets the actions of one posted event find, stop and start sounds. Sounds started by one post
 * share an id, by which their emitter reports the end only when the last of them is gone.
 */
namespace Vantra.Audio;

/// <summary>The context in which the actions of a posted event run.</summary>
internal sealed class SoundEventContext(SoundEventWorld world, Mixer mixer, SoundEvent sound, SoundEmitter emitter, Action<uint>? onEnd)
{
    public SoundEmitter Emitter => emitter;

    /// <summary>0 until a sound was started.</summary>
    public uint PlayingId { get; private set; }

    /// <summary>
    /// Evaluated lazily over the live lists, so a caller must not start or remove sounds while
    /// enumerating.
    /// </summary>
    public IEnumerable<PlayingSound> Within(SoundReach reach) => (reach switch
    {
        SoundReach.Object => [emitter],
        SoundReach.Group => emitter.Group.Emitters,
        _ => world.Emitters,
    }).SelectMany(each => each.Playing);

    public PlayingSound? Find(string sound, SoundReach reach) =>
        Within(reach).FirstOrDefault(playing => playing.IsHeard && playing.Source.Name == sound);

    public void Start(SoundSource source, float delaySeconds)
    {
        if (source.OncePer is { } reach && Find(source.Name, reach) is { } same)
        {
            same.Event = sound.Id;
            PlayingId = same.Id;
            return;
        }
        if (source.Make(emitter.Group) is not { } signal) return;
        emitter.Group.SendParameters(signal, emitter, world.Parameters);
        // Taken only once there is a signal, so a source that yields none uses up no id.
        if (PlayingId == 0) PlayingId = ++world.LastPlayingId;
        var voice = new Voice(signal, mixer.Mixdown.Find(source.Bus)) { Cutoff = source.Cutoff };
        if (source.FadeInSeconds > 0) voice.FadeIn(source.FadeInSeconds);
        voice.Delay(delaySeconds);
        var playing = new PlayingSound(source, voice) { Id = PlayingId, Event = sound.Id, OnEnd = onEnd };
        emitter.Place(playing);
        signal.Prepare(Playback.IsLive);
        emitter.Playing.Add(playing);
        // Comes last: the audio thread may now render the voice, whose first block takes its gain
        // without a ramp.
        mixer.Play(voice);
    }
}
