using System.Numerics;
using Utility.Gui.Editor;
using Vantra.Gui;

namespace Game.Debug;

/// <summary>A page of the debug menu.</summary>
public abstract class DebugMenuTab
{
    private Vector2 _scroll;

    public abstract string Title { get; }

    /// <summary>The current values; read in every frame while the page is open.</summary>
    public abstract IEnumerable<Line> Lines { get; }

    /// <param name="Does">Names the button that runs the action.</param>
    public sealed record Line(string Name, string Value, string Does = "", Action? Action = null);

    public virtual void Render() => GuiUtils.DrawDataListScrollView(null, ref _scroll, Lines, static (Line line) =>
    {
        var column = new GuiOption(Width: Vantra.Window.Size.X / 4);
        using var row = GuiLayout.Horizontal();
        GuiLayout.Label(line.Name, null, column);
        GuiLayout.Label(line.Value, GuiLayout.Skin.Label with { StretchesWidth = true });
        if (line.Action is { } action && GuiLayout.Button(line.Does)) action();
    });
}

/// <summary>A page with a line for each of several things.</summary>
public abstract class DebugMenuTab<T> : DebugMenuTab
{
    public sealed override IEnumerable<Line> Lines => Entries.Select(Describe).DefaultIfEmpty(new("No entries", ""));

    protected abstract IEnumerable<T> Entries { get; }
    protected abstract Line Describe(T entry);
}
