using SkiaSharp;
using Vantra.Ui;

namespace Vantra.Gui;

/// <summary>The size that a control, or a group of them, has requested, and the place that it got.</summary>
internal class GuiEntry
{
    public SKSize Size;
    public SKSize Most = new(float.PositiveInfinity, float.PositiveInfinity);
    public Padding Margin;
    public bool StretchesWidth, StretchesHeight;
    public SKRect Place;

    public virtual void Arrange(SKRect place) => Place = place;
}

/// <summary>
/// Controls in a row or a column. The calls that create them run twice a frame, in the same order: first to
/// measure them, then to draw them.
/// </summary>
internal sealed class GuiGroup(bool isRow, Padding padding = default) : GuiEntry
{
    private readonly List<GuiEntry> _entries = [];
    private int _next;

    public GuiOption[] Options { get; set; } = [];

    public void Add(GuiEntry entry) => _entries.Add(entry);

    /// <summary>Returns null when the second run asks for something else than the first, because a press has changed what is shown.</summary>
    public T? Next<T>() where T : GuiEntry => _next < _entries.Count && _entries[_next++] is T entry ? entry : null;

    /// <summary>Computes the size of the group once all its entries are known.</summary>
    public void ComputeSize()
    {
        (Size, StretchesHeight) = (Measure(), _entries.Exists(static entry => entry.StretchesHeight));
        foreach (var option in Options) option.Apply(this);
    }

    /// <summary>Returns the size that the content needs.</summary>
    public SKSize Measure()
    {
        float along = 0, across = 0;
        for (var i = 0; i < _entries.Count; i++)
        {
            var entry = _entries[i];
            along += Along(entry.Size) + Gap(i);
            across = MathF.Max(across, isRow ? entry.Size.Height + entry.Margin.Height : entry.Size.Width + entry.Margin.Width);
        }
        if (_entries.Count > 0) along += After(_entries[^1]);
        return isRow ? new(along + padding.Width, across + padding.Height) : new(across + padding.Width, along + padding.Height);
    }

    public override void Arrange(SKRect place)
    {
        Place = place;
        var needed = Measure();
        var inner = new SKRect(place.Left + padding.Left, place.Top + padding.Top, place.Right - padding.Right, place.Bottom - padding.Bottom);
        var free = MathF.Max(0, Along(place.Size) - Along(needed));
        var stretching = _entries.Count(Stretches);
        var at = isRow ? inner.Left : inner.Top;
        for (var i = 0; i < _entries.Count; i++)
        {
            var entry = _entries[i];
            var length = Along(entry.Size);
            if (Stretches(entry))
            {
                var growth = MathF.Min(free / stretching--, Along(entry.Most) - length);
                (length, free) = (length + growth, free - growth);
            }
            at += Gap(i);
            if (isRow)
            {
                var height = entry.StretchesHeight ? inner.Height - entry.Margin.Height : entry.Size.Height;
                var top = inner.Top + entry.Margin.Top;
                if (!entry.StretchesHeight) top += MathF.Max(0, (inner.Height - entry.Margin.Height - height) / 2);
                entry.Arrange(SKRect.Create(at, top, length, height));
            }
            else
            {
                var width = entry.StretchesWidth ? MathF.Min(inner.Width - entry.Margin.Width, entry.Most.Width) : entry.Size.Width;
                entry.Arrange(SKRect.Create(inner.Left + entry.Margin.Left, at, width, length));
            }
            at += length;
        }
    }

    private bool Stretches(GuiEntry entry) => isRow ? entry.StretchesWidth : entry.StretchesHeight;
    private float Along(SKSize size) => isRow ? size.Width : size.Height;
    private float After(GuiEntry entry) => isRow ? entry.Margin.Right : entry.Margin.Bottom;

    /// <summary>Returns the space before an entry.</summary>
    private float Gap(int index)
    {
        var own = isRow ? _entries[index].Margin.Left : _entries[index].Margin.Top;
        return index == 0 ? own : MathF.Max(own, After(_entries[index - 1]));
    }
}

/// <summary>The frame around content that may be larger.</summary>
internal sealed class GuiScroll : GuiEntry
{
    public GuiGroup Content { get; } = new(isRow: false);
}

/// <summary>The size that a caller wants for a control, regardless of its style.</summary>
public readonly record struct GuiOption(float? Width = null, float? MinWidth = null, float? MaxWidth = null, float? Height = null)
{
    internal void Apply(GuiEntry entry)
    {
        if (Width is { } width) (entry.Size.Width, entry.StretchesWidth) = (width, false);
        if (Height is { } height) (entry.Size.Height, entry.StretchesHeight) = (height, false);
        if (MinWidth is { } least) entry.Size.Width = MathF.Max(entry.Size.Width, least);
        if (MaxWidth is not { } most) return;
        entry.Size.Width = MathF.Min(entry.Size.Width, most);
        entry.Most.Width = most;
    }
}
