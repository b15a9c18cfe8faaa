namespace Vantra.Audio;

/// <summary>A list of actions on sounds, posted by name.</summary>
public sealed class SoundEvent(string name, params SoundAction[] actions)
{
    public string Name => name;
    public uint Id { get; } = SoundEvents.IdOf(name);
    public IReadOnlyList<SoundAction> Actions => actions;
}

/// <summary>The objects on which an action has an effect.</summary>
public enum SoundReach
{
    Object,

    /// <summary>The object and its siblings, such as all parts of one car.</summary>
    Group,
    Everywhere,
}

public abstract class SoundAction
{
    /// <summary>All sounds that the action may start.</summary>
    internal virtual IEnumerable<SoundSource> Sources => [];

    internal abstract void Run(SoundEventContext post);
}

/// <summary>Starts a sound on the object of the event.</summary>
/// <param name="sound">Plays when no switch selects another; null for silence.</param>
public sealed class Play(SoundSource? sound) : SoundAction
{
    /// <summary>The group of switches that selects one of the <see cref="Variants"/>.</summary>
    public string? Switch { get; init; }
    public Dictionary<string, SoundSource> Variants { get; init; } = [];
    public float DelaySeconds { get; init; }

    /// <summary>Name of a sound that prevents this one while it plays anywhere.</summary>
    public string? Unless { get; init; }

    internal override IEnumerable<SoundSource> Sources => sound is null ? Variants.Values : Variants.Values.Prepend(sound);

    internal override void Run(SoundEventContext post)
    {
        var value = Switch is null ? null : post.Emitter.Switches.GetValueOrDefault(Switch);
        var chosen = value is not null && Variants.TryGetValue(value, out var variant) ? variant : sound;
        if (chosen is null || Unless is not null && post.Find(Unless, SoundReach.Everywhere) is not null) return;
        post.Start(chosen, DelaySeconds);
    }
}

/// <summary>Stops the sounds with a name.</summary>
public sealed class Stop(string sound, SoundReach reach, float fadeSeconds = 0) : SoundAction
{
    internal override void Run(SoundEventContext post)
    {
        foreach (var playing in post.Within(reach))
            if (playing.Source.Name == sound) playing.Voice.Stop(fadeSeconds);
    }
}

/// <summary>Sets a parameter on the event's object, or globally.</summary>
public sealed class SetParameter(string parameter, float value, bool isGlobal = false) : SoundAction
{
    internal override void Run(SoundEventContext post) => SoundEvents.SetParameter(parameter, value, isGlobal ? null : post.Emitter.Object);
}

/// <summary>Runs an action on the event's group, for what only the game's own sounds support.</summary>
public sealed class RunOnGroup(Action<SoundGroup> action) : SoundAction
{
    internal override void Run(SoundEventContext post) => action(post.Emitter.Group);
}
