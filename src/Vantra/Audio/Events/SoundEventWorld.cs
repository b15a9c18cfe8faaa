/*
 * Holds what posting needs: events by name, global parameters, and the emitters and groups to act
 * on. Uses of a bank are counted, so its events stay until Unload has matched each Load. Emitters
 * register themselves and fetch the group of their parent; Forget drops that group with its last
 * emitter.
 */
namespace Vantra.Audio;

/// <summary>The loaded banks, and the objects on which sounds play.</summary>
internal sealed class SoundEventWorld
{
    private readonly Dictionary<string, (SoundBankContent Content, int Uses)> _banks = [];
    private readonly Dictionary<string, SoundEvent> _events = [];
    private readonly Dictionary<SceneObject, SoundGroup> _groups = [];

    public Dictionary<string, float> Parameters { get; } = [];
    public List<SoundEmitter> Emitters { get; } = [];
    public uint LastPlayingId { get; set; }

    public SoundEvent? Find(string? name) => name is null ? null : _events.GetValueOrDefault(name);

    public SoundState? FindState(string group, string value) =>
        _banks.Values.SelectMany(bank => bank.Content.States).FirstOrDefault(state => state.Group == group && state.Value == value);

    public void Load(SoundBank bank, Func<SoundBankContent> make)
    {
        if (!_banks.TryGetValue(bank.Name, out var loaded))
        {
            loaded.Content = make();
            foreach (var sound in loaded.Content.Events) _events[sound.Name] = sound;
            if (Playback.IsLive) _ = Task.Run(loaded.Content.Prepare);
        }
        // After a failed lookup Uses is 0, so the first Load stores 1; a second stores 2 without
        // calling make, and two Unloads then remove the bank.
        _banks[bank.Name] = (loaded.Content, loaded.Uses + 1);
    }

    public void Unload(string name)
    {
        if (!_banks.TryGetValue(name, out var loaded)) return;
        if (loaded.Uses > 1)
        {
            _banks[name] = (loaded.Content, loaded.Uses - 1);
            return;
        }
        _banks.Remove(name);
        foreach (var sound in loaded.Content.Events) _events.Remove(sound.Name);
    }

    public SoundGroup GroupOf(SceneObject parent)
    {
        if (_groups.TryGetValue(parent, out var group)) return group;
        _groups.Add(parent, group = new());
        return group;
    }

    /// <summary>
    /// The emitter must have left its group's list already, or the group would not count as empty.
    /// A group created without a parent is not in the dictionary, so the loop finds nothing.
    /// </summary>
    public void Forget(SoundEmitter emitter)
    {
        Emitters.Remove(emitter);
        if (emitter.Group.Emitters.Count > 0) return;
        foreach (var (parent, group) in _groups)
        {
            if (group != emitter.Group) continue;
            _groups.Remove(parent);
            return;
        }
    }
}
