using System.Collections;

namespace YKDebugger.CodeBase;

/// <summary>A cheat, as it is offered.</summary>
public record OptionData(string Category, string Name);

public sealed record OptionDefinition(string Category, string Name, Action Action) : OptionData(Category, Name);

/// <summary>The cheats for developers, in the order in which they were added.</summary>
public sealed class CheatContainer : IEnumerable<OptionDefinition>
{
    private readonly List<OptionDefinition> _options = [];

    /// <param name="action">Runs on the game's thread.</param>
    public void Add(string category, string name, Action action) => _options.Add(new(category, name, action));

    public IEnumerator<OptionDefinition> GetEnumerator() => _options.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
