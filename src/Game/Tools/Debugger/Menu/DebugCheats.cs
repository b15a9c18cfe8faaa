using YKDebugger.CodeBase;

namespace Game.Debug;

/// <summary>The same cheats as in the browser.</summary>
internal sealed class DebugCheats(CheatContainer cheats) : DebugMenuTab<OptionDefinition>
{
    public override string Title => "Cheats";

    protected override IEnumerable<OptionDefinition> Entries => cheats;

    protected override Line Describe(OptionDefinition entry) => new(entry.Category, entry.Name, "Run", entry.Action);
}
