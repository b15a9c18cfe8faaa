namespace Vantra.Audio;

/// <summary>The emitters under one parent: they share their parameters, and their signals may share objects.</summary>
public sealed class SoundGroup
{
    private readonly Dictionary<Type, object> _shared = [];

    /// <summary>Whether the player sits inside: the sounds of the group then have no distance or side.</summary>
    public bool IsPlayerInside { get; set; }

    internal List<SoundEmitter> Emitters { get; } = [];

    /// <summary>Returns the group's only object of a type, by which its signals can exchange data.</summary>
    public T Shared<T>() where T : class, new()
    {
        if (_shared.TryGetValue(typeof(T), out var found)) return (T)found;
        var instance = new T();
        _shared.Add(typeof(T), instance);
        return instance;
    }

    /// <summary>Whether one of the objects has its own value for a parameter.</summary>
    internal bool Knows(string parameter)
    {
        foreach (var emitter in Emitters)
            if (emitter.Parameters.ContainsKey(parameter)) return true;
        return false;
    }

    internal void Set(SoundEmitter from, string parameter, float value)
    {
        foreach (var emitter in Emitters)
            if (emitter == from || !emitter.Parameters.ContainsKey(parameter)) emitter.SendParameter(parameter, value);
    }

    /// <summary>Sets all parameters on a signal that starts to play. The nearest value is set last, and wins.</summary>
    internal void SendParameters(Signal signal, SoundEmitter emitter, Dictionary<string, float> globals)
    {
        foreach (var (parameter, value) in globals) signal.Set(parameter, value);
        foreach (var other in Emitters)
            if (other != emitter)
                foreach (var (parameter, value) in other.Parameters) signal.Set(parameter, value);
        foreach (var (parameter, value) in emitter.Parameters) signal.Set(parameter, value);
    }
}
