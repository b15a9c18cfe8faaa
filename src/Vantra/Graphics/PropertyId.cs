using System.Collections.Concurrent;

namespace Vantra;

/// <summary>
/// The number of a shader property. Strings convert to it by a look-up, so code that sets a value in each frame
/// keeps the id in a static field.
/// </summary>
public readonly record struct PropertyId
{
    private static readonly ConcurrentDictionary<string, int> Numbers = new();
    private static int _count;

    public PropertyId(string name) => Index = Numbers.GetOrAdd(name, _ => Interlocked.Increment(ref _count) - 1);

    /// <summary>Counted from 0, so that it can be an index into an array.</summary>
    public int Index { get; }

    public static implicit operator PropertyId(string name) => new(name);

    public override string ToString()
    {
        foreach (var (name, index) in Numbers)
            if (index == Index) return name;
        return "";
    }
}
