using System.Runtime.CompilerServices;
using Vantra;

namespace QVX.Sound;

/// <summary>Picks random elements from lists, never the same one twice in a row.</summary>
public sealed class Randomer
{
    private readonly ConditionalWeakTable<object, StrongBox<int>> _lastValues = [];

    /// <returns>0 for a list of one.</returns>
    public int GetNextIdx<T>(IReadOnlyList<T> list)
    {
        var next = VisualRandom.Shared.Below(list.Count);
        if (_lastValues.TryGetValue(list, out var last) && last.Value == next) next = next + 1 < list.Count ? next + 1 : 0;
        _lastValues.AddOrUpdate(list, new(next));
        return next;
    }
}
