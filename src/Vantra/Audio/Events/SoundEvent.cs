namespace Vantra.Audio;

/// <summary>What is posted by name: a list of things to do with sounds.</summary>
public sealed class SoundEvent(string name, params SoundAction[] actions)
{
    public string Name => name;
    public uint Id { get; } = SoundEvents.IdOf(name);
    public IReadOnlyList<SoundAction> Actions => actions;
}

/// <summary>How far an action reaches.</summary>
public enum SoundReach
{
    Object,

    /// <summary>The object and those beside it under the same parent: all of one car.</summary>
    Group,
    Everywhere,
}

public abstract class SoundAction
{
    /// <summary>All that it may start.</summary>
    internal virtual IEnumerable<SoundSource> Sources => [];

    internal abstract void Run(SoundPost post);
}

/// <summary>Starts a sound on the object of the event.</summary>
/// <param name="sound">What plays when no switch chooses another; none for nothing.</param>
public sealed class Play(SoundSource? sound) : SoundAction
{
    /// <summary>A group of switches that chooses among <see cref="Variants"/>.</summary>
    public string? Switch { get; init; }
    public Dictionary<string, SoundSource> Variants { get; init; } = [];
    public float DelaySeconds { get; init; }

    /// <summary>Name of a sound that keeps this one away while it plays anywhere.</summary>
    public string? Unless { get; init; }

    internal override IEnumerable<SoundSource> Sources => sound is null ? Variants.Values : Variants.Values.Prepend(sound);

    internal override void Run(SoundPost post)
    {
        var value = Switch is null ? null : post.Emitter.Switches.GetValueOrDefault(Switch);
        var chosen = value is not null && Variants.TryGetValue(value, out var variant) ? variant : sound;
        if (chosen is null || Unless is not null && post.Find(Unless, SoundReach.Everywhere) is not null) return;
        post.Start(chosen, DelaySeconds);
    }
}

/// <summary>Ends what plays under the name of a sound.</summary>
public sealed class Stop(string sound, SoundReach reach, float fadeSeconds = 0) : SoundAction
{
    internal override void Run(SoundPost post)
    {
        foreach (var playing in post.Within(reach))
            if (playing.Source.Name == sound) playing.Voice.Stop(fadeSeconds);
    }
}

/// <summary>Sets a parameter on the event's object, or for all.</summary>
public sealed class SetParameter(string parameter, float value, bool isGlobal = false) : SoundAction
{
    internal override void Run(SoundPost post) => SoundEvents.SetParameter(parameter, value, isGlobal ? null : post.Emitter.Object);
}

/// <summary>For what only the game's own sounds understand.</summary>
public sealed class Tell(Action<SoundGroup> action) : SoundAction
{
    internal override void Run(SoundPost post) => action(post.Emitter.Group);
}
