namespace Vantra;

/// <summary>
/// One number that clips can move: a channel of a position, an opacity, a colour's red, an active flag.
/// Numbers are written by typed setters, so that posing an object allocates nothing. <see cref="Animated"/> holds
/// the usual ones; a component offers its own in the same way:
/// <code>public static readonly AnimatedProperty Heat = AnimatedProperty.Of&lt;Gauge&gt;("Heat", g => g.Heat, (g, v) => g.Heat = v);</code>
/// </summary>
/// <param name="Name">Shown in messages about clips that no longer match their objects.</param>
/// <param name="Find">Returns the object or component that has the number, or null. Called once, when a mixer binds its clips.</param>
public sealed record AnimatedProperty(
    string Name,
    Func<SceneObject, object?> Find,
    Func<object, float> Read,
    Action<object, float> Write)
{
    /// <summary>Whether the input with the highest weight alone sets the value, without blending; for flags.</summary>
    public bool IsStepped { get; init; }

    /// <summary>Whether clips give the distance from the value found at binding, so that one clip can move objects in different places.</summary>
    public bool IsRelative { get; init; }

    /// <summary>A property of a component of type <typeparamref name="T"/>.</summary>
    public static AnimatedProperty Of<T>(string name, Func<T, float> read, Action<T, float> write) where T : class =>
        new($"{typeof(T).Name}.{name}", o => o as T ?? o.Get<T>(), o => read((T)o), (o, v) => write((T)o, v));

    /// <summary>A flag, which is on from 0.5 upwards.</summary>
    public static AnimatedProperty Flag<T>(string name, Func<T, bool> read, Action<T, bool> write) where T : class =>
        Of<T>(name, o => read(o) ? 1 : 0, (o, v) => write(o, v >= .5f)) with { IsStepped = true };

    public override string ToString() => Name;
}
