namespace Vantra.Audio;

/// <summary>Sound events that are loaded and unloaded together. They are created when the bank is first loaded.</summary>
/// <param name="name">Banks with the same name count as one bank.</param>
public sealed class SoundBank(string name, Func<SoundBankContent> make)
{
    public string Name => name;

    /// <summary>Loads the bank at once. It stays loaded until it was unloaded as often as it was loaded.</summary>
    public void Load() => Playback.World.Events.Load(this, make);

    /// <summary>Creates the content on another thread. Its events are silent until that is done.</summary>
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

/// <summary>A value of a global state, and the parameter that it sets for all sounds.</summary>
public sealed record SoundState(string Group, string Value, string Parameter, float ParameterValue);
