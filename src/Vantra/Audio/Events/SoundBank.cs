namespace Vantra.Audio;

/// <summary>Sound events that come and go together. They are made when the first user loads the bank.</summary>
/// <param name="name">Banks of one name are one bank.</param>
public sealed class SoundBank(string name, Func<SoundBankContent> make)
{
    public string Name => name;

    /// <summary>At once. What was loaded n times stays until it was unloaded as often.</summary>
    public void Load() => Playback.World.Events.Load(this, make);

    /// <summary>Makes the content on another thread. Until it is there its events are silent.</summary>
    public async Task LoadAsync()
    {
        var made = await Task.Run(make);
        Playback.World.Events.Load(this, () => made);
    }

    public void Unload() => Playback.World.Events.Unload(name);
}

public sealed class SoundBankContent
{
    public List<SoundEvent> Events { get; init; } = [];
    public List<SoundState> States { get; init; } = [];

    internal void Prepare()
    {
        foreach (var action in Events.SelectMany(sound => sound.Actions))
            foreach (var source in action.Sources) source.Prepare?.Invoke();
    }
}

/// <summary>A value of a global state, and the parameter that says so to all that sounds.</summary>
public sealed record SoundState(string Group, string Value, string Parameter, float ParameterValue);
