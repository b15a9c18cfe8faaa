namespace Vantra;

/// <summary>
/// One number that clips can move: a channel of a position, an opacity, a colour's red, an active flag.
/// Numbers are written by typed setters, so that posing an object allocates nothing.
/// </summary>
/// <param name="Name">For people: messages about clips that no longer fit their objects.</param>
/// <param name="Find">
/// The thing on an object that carries the number, or null; looked up once, when a mixer binds its clips.
/// </param>
/// <param name="Stepped">Takes the value of the strongest input instead of a mixture: flags and pictures.</param>
public sealed record AnimatedProperty(
    string Name,
    Func<SceneObject, object?> Find,
    Func<object, float> Read,
    Action<object, float> Write,
    bool Stepped = false)
{
    /// <summary>A property of a component of type <typeparamref name="T"/>.</summary>
    public static AnimatedProperty Of<T>(string name, Func<T, float> read, Action<T, float> write, bool stepped = false)
        where T : class
        => new($"{typeof(T).Name}.{name}", o => o.Get<T>(), o => read((T)o), (o, v) => write((T)o, v), stepped);

    public static AnimatedProperty Flag<T>(string name, Func<T, bool> read, Action<T, bool> write) where T : class
        => Of<T>(name, o => read(o) ? 1 : 0, (o, v) => write(o, v >= .5f), stepped: true);

    public override string ToString() => Name;
}
