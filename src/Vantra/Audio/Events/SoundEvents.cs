namespace Vantra.Audio;

/// <summary>
/// How the game plays sounds: it posts events by name on objects, and sets switches, states and parameters. Whatever is missing
/// (a bank, an event, the device) results in silence, never in an error.
/// </summary>
public static class SoundEvents
{
    /// <summary>Identifies a playing sound and the last event that posted it.</summary>
    public readonly record struct Playing(uint PlayingId, uint EventId);

    /// <summary>Returns the id of a name. It is the same in every run.</summary>
    public static uint IdOf(string name)
    {
        var id = 2166136261;
        foreach (var letter in name) id = (id ^ letter) * 16777619;
        return id;
    }

    /// <summary>Whether a loaded bank has an event of that name.</summary>
    public static bool Exists(string? name) => World.Find(name) is not null;

    /// <param name="onEnd">Called with the playing id when all sounds that the event started have ended.</param>
    /// <returns>The playing id; 0 when nothing plays.</returns>
    public static uint Post(string? name, SceneObject? emitter, Action<uint>? onEnd = null)
    {
        if (Playback.Mixer is not { } mixer || World.Find(name) is not { } sound || !emitter.Exists()) return 0;
        var post = new SoundEventContext(World, mixer, sound, SoundEmitter.Of(emitter), onEnd);
        try
        {
            foreach (var action in sound.Actions) action.Run(post);
        }
        catch (Exception e)
        {
            Log.Error(e, emitter);
        }
        return post.PlayingId;
    }

    /// <summary>Stops the sounds that an event has started on this object.</summary>
    public static void Stop(string? name, SceneObject? emitter, float fadeSeconds = 0)
    {
        if (name is null || !emitter.Exists() || emitter.Get<SoundEmitter>() is not { } sounding) return;
        var id = IdOf(name);
        foreach (var playing in sounding.Playing)
            if (playing.Event == id && playing.IsHeard) playing.Voice.Stop(fadeSeconds);
    }

    /// <returns>How many sounds of the object were written into the list.</returns>
    public static int GetPlaying(SceneObject? emitter, Span<Playing> list)
    {
        if (!emitter.Exists() || emitter.Get<SoundEmitter>() is not { } sounding) return 0;
        var count = 0;
        foreach (var playing in sounding.Playing)
            if (count < list.Length && playing.IsHeard) list[count++] = new(playing.Id, playing.Event);
        return count;
    }

    /// <summary>Chooses the variant of events that are posted on the object from now on.</summary>
    public static void SetSwitch(string group, string value, SceneObject? emitter)
    {
        if (Playback.Mixer is not null && emitter.Exists()) SoundEmitter.Of(emitter).Switches[group] = value;
    }

    /// <summary>Sets a global state, for current and later sounds.</summary>
    public static void SetState(string group, string value)
    {
        if (World.FindState(group, value) is { } state) SetParameter(state.Parameter, state.ParameterValue);
    }

    /// <summary>
    /// Sets a parameter. If it is set before an event is posted, it applies from the first sample. The nearest value wins: the
    /// object's own, then that of a sibling, then the global one.
    /// </summary>
    /// <param name="emitter">Null sets the global value.</param>
    public static void SetParameter(string? parameter, float value, SceneObject? emitter = null)
    {
        if (parameter is null) return;
        if (emitter is not null)
        {
            if (Playback.Mixer is null || !emitter.Exists()) return;
            var target = SoundEmitter.Of(emitter);
            target.Parameters[parameter] = value;
            target.Group.Set(target, parameter, value);
            return;
        }
        World.Parameters[parameter] = value;
        Playback.Mixer?.Mixdown.Set(parameter, value);
        foreach (var each in World.Emitters)
            if (!each.Group.Knows(parameter)) each.SendParameter(parameter, value);
    }

    private static SoundEventWorld World => Playback.World.Events;
}
