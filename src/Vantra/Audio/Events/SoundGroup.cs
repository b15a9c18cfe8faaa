namespace Vantra.Audio;

/// <summary>The emitters under one parent: they hear each other's parameters, and their signals may share objects.</summary>
public sealed class SoundGroup
{
    private readonly Dictionary<Type, object> _shared = [];

    /// <summary>The player sits inside: nothing of the group has a distance or a side.</summary>
    public bool IsOwn { get; set; }

    internal List<SoundEmitter> Emitters { get; } = [];

    /// <summary>The one object of a type for all signals of the group, such as what one of them passes to another.</summary>
    public T Shared<T>() where T : class, new()
    {
        if (_shared.TryGetValue(typeof(T), out var found)) return (T)found;
        var made = new T();
        _shared.Add(typeof(T), made);
        return made;
    }

    /// <summary>Whether one of its objects has a value of its own.</summary>
    internal bool Knows(string parameter)
    {
        foreach (var emitter in Emitters)
            if (emitter.Parameters.ContainsKey(parameter)) return true;
        return false;
    }

    internal void Set(SoundEmitter from, string parameter, float value)
    {
        foreach (var emitter in Emitters)
            if (emitter == from || !emitter.Parameters.ContainsKey(parameter)) emitter.Tell(parameter, value);
    }

    /// <summary>What an emitter that starts to sound has to know: the nearest value wins.</summary>
    internal void TellAll(Signal signal, SoundEmitter emitter, Dictionary<string, float> globals)
    {
        foreach (var (parameter, value) in globals) signal.Set(parameter, value);
        foreach (var other in Emitters)
            if (other != emitter)
                foreach (var (parameter, value) in other.Parameters) signal.Set(parameter, value);
        foreach (var (parameter, value) in emitter.Parameters) signal.Set(parameter, value);
    }
}
