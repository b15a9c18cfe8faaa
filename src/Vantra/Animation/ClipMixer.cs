namespace Vantra;

/// <summary>
/// Poses an object from several clips at once. Each clip is an input with a weight and a time, which the owner sets; the mixer
/// has no clock. Where the weights add up to less than 1, the values found at its creation fill the rest. While it runs, it
/// writes the pose in every frame's animation stage, parents before their children.
/// </summary>
public sealed class ClipMixer
{
    private readonly IReadOnlyList<AnimationClip> _clips;
    private readonly Input[] _inputs;
    private readonly Slot[] _slots;

    /// <summary>Binds every curve to its object once. Curves whose object or property is not found are logged and left out.</summary>
    public ClipMixer(SceneObject root, IReadOnlyList<AnimationClip> clips)
    {
        Root = root;
        _clips = clips;
        _inputs = new Input[clips.Count];
        var slots = new Dictionary<(object Target, AnimatedProperty Property), List<Part>>();
        for (var i = 0; i < clips.Count; i++)
        {
            foreach (var curve in clips[i].Curves)
            {
                var found = curve.Path.Length == 0 ? root : root.Find(curve.Path);
                if (found is null || curve.Property.Find(found) is not { } target)
                {
                    Log.Error($"Clip {clips[i].Name}: {curve.Property} not found at \"{curve.Path}\" below {root.Path}");
                    continue;
                }
                var key = (target, curve.Property);
                if (!slots.TryGetValue(key, out var parts)) slots[key] = parts = [];
                parts.Add(new Part(i, curve.Curve));
            }
        }
        _slots = [.. slots.Select(s => new Slot(s.Key.Target, s.Key.Property, s.Key.Property.Read(s.Key.Target), [.. s.Value]))];
    }

    public SceneObject Root { get; }
    public int InputCount => _inputs.Length;

    /// <summary>Whether the current values fill the rest where the weights add up to less than 1: for a mixer on top of another one's pose.</summary>
    public bool IsOverlay { get; init; }

    /// <summary>Whether the pose is written in every frame. A stopped mixer leaves the last pose as it is, and costs nothing.</summary>
    public bool Running
    {
        get;
        set
        {
            StopsAfterPose = false;
            if (field == value) return;
            field = value;
            if (value) GameLoop.Current.Part<ClipMixerRunner>().Add(this);
        }
    }

    internal bool StopsAfterPose { get; private set; }

    public float MixerWeight
    {
        get
        {
            var sum = 0f;
            foreach (var input in _inputs) sum += input.Weight;
            return sum;
        }
    }

    public float GetWeight(int input) => _inputs[input].Weight;

    /// <summary>
    /// Sets a weight, limited to 0..1: a fade that subtracts more than an input has would otherwise leave a negative weight,
    /// which later fades never make up for.
    /// </summary>
    public void SetWeight(int input, float weight) => _inputs[input].Weight = Math.Clamp(weight, 0, 1);

    public float GetTime(int input) => _inputs[input].Time;

    /// <summary>Jumps to a time without calling the clip's events.</summary>
    public void SetTime(int input, float time) => _inputs[input].Time = time;

    /// <summary>Plays on to a time, in either direction, and calls the events on the way.</summary>
    public void Advance(int input, float time)
    {
        var before = _inputs[input].Time;
        _inputs[input].Time = time;
        var clip = _clips[input];
        if (clip.Events.Count == 0 || before == time) return;
        var (first, last) = before < time ? (before, time) : (time, before);
        foreach (var call in clip.Events)
            if (call.Time >= first && (call.Time < last || call.Time == last && last >= clip.Length))
                Call(call.Method);
    }

    /// <summary>Writes the pose once, in the next animation stage.</summary>
    public void PoseOnce()
    {
        Running = true;
        StopsAfterPose = true;
    }

    /// <summary>Writes the pose immediately, over values that code has set since.</summary>
    public void Evaluate()
    {
        foreach (var slot in _slots)
        {
            if (slot.Target is EngineObject { IsDestroyed: true }) continue;
            var present = slot.Property.Read(slot.Target);
            var rest = IsOverlay ? present : slot.Rest;
            var value = slot.Property.IsStepped ? Strongest(slot, rest) : Mixed(slot, rest);
            // Writing an unchanged value would draw the interface again.
            if (present != value) slot.Property.Write(slot.Target, value);
        }
    }

    private void Call(string method)
    {
        if (Root.Get<ClipCalls>() is { } calls) calls.Make(method);
        else Log.Error($"{Root.Path} has no {nameof(ClipCalls)}, so the call \"{method}\" of its clip was ignored.");
    }

    private float Mixed(Slot slot, float rest)
    {
        float value = 0, weight = 0;
        foreach (var part in slot.Parts)
        {
            ref var input = ref _inputs[part.Input];
            if (input.Weight == 0) continue;
            value += input.Weight * part.Curve.Evaluate(input.Time);
            weight += input.Weight;
        }
        return value + (slot.Property.IsRelative ? rest : (1 - weight) * rest);
    }

    private float Strongest(Slot slot, float rest)
    {
        var strongest = 0f;
        var value = rest;
        foreach (var part in slot.Parts)
        {
            ref var input = ref _inputs[part.Input];
            if (input.Weight <= strongest) continue;
            strongest = input.Weight;
            value = part.Curve.Evaluate(input.Time);
        }
        return value;
    }

    private struct Input
    {
        public float Weight;
        public float Time;
    }

    private readonly record struct Part(int Input, Curve Curve);

    private sealed record Slot(object Target, AnimatedProperty Property, float Rest, Part[] Parts);
}
