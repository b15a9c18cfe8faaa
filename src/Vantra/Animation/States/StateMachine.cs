namespace Vantra;

/// <summary>
/// Controls a scene or an object by states with clips and behaviours. Parameters and time decide
/// when one state follows another.
/// <code>
/// new StateMachine
/// {
///     Parameters = { new("Is_Race", ParameterKind.Trigger) },
///     Layers =
///     {
///         new("Base")
///         {
///             States =
///             {
///                 new("Intro") { Clip = intro, Transitions = { Transition.To("Race").When("Is_Race").Fading(.5f) } },
///                 new("Race") { Behaviours = { new RaceStart() } },
///             },
///         },
///     },
/// }
/// </code>
/// </summary>
public sealed class StateMachine : Component
{
    private LayerPlayer[] _players = [];

    [Authored] public List<MachineParameter> Parameters { get; } = [];
    [Authored] public List<StateLayer> Layers { get; } = [];

    /// <summary>Returns the hash by which code outside the machine knows a state. It is the same on every computer.</summary>
    /// <param name="fullPath">"layer.state"</param>
    public static int Hash(string fullPath)
    {
        var hash = 2166136261u;
        foreach (var character in fullPath) hash = (hash ^ character) * 16777619;
        return (int)hash;
    }

    /// <summary>Returns the first parameter of that name.</summary>
    public MachineParameter? Find(string parameter)
    {
        foreach (var known in Parameters)
            if (known.Name == parameter) return known;
        return null;
    }

    // These ignore parameters that the machine does not have, or has as another kind.
    public void SetTrigger(string name, bool isOn = true) => Set(name, ParameterKind.Trigger, isOn ? 1 : 0);
    public void SetBool(string name, bool value) => Set(name, ParameterKind.Bool, value ? 1 : 0);
    public void SetFloat(string name, float value) => Set(name, ParameterKind.Float, value);

    /// <summary>Returns the value of a parameter; 0 for an unknown one. Flags are 0 or 1.</summary>
    public float Get(string name) => Find(name)?.Value ?? 0;

    /// <summary>Empty before the machine has started.</summary>
    public StateInfo GetState(int layer = 0) => layer < _players.Length ? _players[layer].Info : default;

    /// <summary>Enters a state directly, without a transition.</summary>
    public void Play(string state, int layer = 0, float fadeSeconds = 0)
    {
        if (layer < _players.Length) _players[layer].Go(state, fadeSeconds);
    }

    protected internal override void OnWake()
    {
        _players = [.. Layers.Select((layer, i) => new LayerPlayer(this, layer, i))];
        foreach (var player in _players) player.Create();
    }

    protected internal override void OnStart()
    {
        foreach (var player in _players) player.Begin();
    }

    protected internal override void OnEnable()
    {
        foreach (var player in _players) player.IsPosing = true;
    }

    protected internal override void OnDisable()
    {
        foreach (var player in _players) player.IsPosing = false;
    }

    protected internal override void Animate()
    {
        foreach (var player in _players) player.Step(GameTime.Delta);
    }

    protected internal override void OnDestroy()
    {
        foreach (var player in _players) player.Destroy();
    }

    private void Set(string name, ParameterKind kind, float value)
    {
        if (Find(name) is { } parameter && parameter.Kind == kind) parameter.Value = value;
    }
}
