namespace Vantra;

/// <summary>
/// Poses an object from several clips at once: one input a clip, each with a weight and a time that the owner
/// writes. It has no clock. What the weights leave open is filled with the values found when it was made.
/// </summary>
public sealed class ClipMixer
{
    private readonly Input[] _inputs;
    private readonly Slot[] _slots;

    /// <summary>Binds every curve to its object once; names that lead nowhere are logged and left out.</summary>
    public ClipMixer(SceneObject root, IReadOnlyList<AnimationClip> clips)
    {
        _inputs = new Input[clips.Count];
        var slots = new Dictionary<(object Target, AnimatedProperty Property), List<Part>>();
        for (var i = 0; i < clips.Count; i++)
        {
            foreach (var curve in clips[i].Curves)
            {
                var target = root.Find(curve.Path) is { } found ? curve.Property.Find(found) : null;
                if (target is null)
                {
                    EngineLog.Error($"Clip {clips[i].Name}: no {curve.Property} at \"{curve.Path}\" below {root.Name}");
                    continue;
                }
                var key = (target, curve.Property);
                if (!slots.TryGetValue(key, out var parts)) slots[key] = parts = [];
                parts.Add(new Part(i, curve.Curve));
            }
        }
        _slots = [.. slots.Select(s => new Slot(s.Key.Target, s.Key.Property, s.Key.Property.Read(s.Key.Target), [.. s.Value]))];
    }

    public int InputCount => _inputs.Length;

    /// <summary>Stopped, nothing is written and the last pose stays.</summary>
    public bool Running { get; set; }

    public float TotalWeight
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
    /// Kept within 0..1: a fade that takes from an input more than it holds would otherwise leave a debt
    /// that later fades never pay back.
    /// </summary>
    public void SetWeight(int input, float weight) => _inputs[input].Weight = Math.Clamp(weight, 0, 1);

    public float GetTime(int input) => _inputs[input].Time;
    public void SetTime(int input, float time) => _inputs[input].Time = time;

    /// <summary>Writes the pose, over values that code has set since.</summary>
    public void Evaluate()
    {
        foreach (var slot in _slots)
        {
            if (slot.Target is EngineObject { IsDestroyed: true }) continue;
            if (slot.Property.Stepped) EvaluateStepped(slot);
            else EvaluateMixed(slot);
        }
    }

    private void EvaluateMixed(Slot slot)
    {
        float value = 0, weight = 0;
        foreach (var part in slot.Parts)
        {
            ref var input = ref _inputs[part.Input];
            if (input.Weight == 0) continue;
            value += input.Weight * part.Curve.Evaluate(input.Time);
            weight += input.Weight;
        }
        slot.Property.Write(slot.Target, value + (1 - weight) * slot.Rest);
    }

    private void EvaluateStepped(Slot slot)
    {
        var strongest = 0f;
        var value = slot.Rest;
        foreach (var part in slot.Parts)
        {
            ref var input = ref _inputs[part.Input];
            if (input.Weight <= strongest) continue;
            strongest = input.Weight;
            value = part.Curve.Evaluate(input.Time);
        }
        slot.Property.Write(slot.Target, value);
    }

    private struct Input
    {
        public float Weight;
        public float Time;
    }

    private readonly record struct Part(int Input, Curve Curve);

    private sealed record Slot(object Target, AnimatedProperty Property, float Rest, Part[] Parts);
}
