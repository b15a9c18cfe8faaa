namespace Vantra.Ui;

/// <summary>Places children one below the other, from top to bottom.</summary>
public sealed class Column : LayoutGroup
{
    /// <summary>Whether children get the whole width of the column.</summary>
    [Authored] public bool Stretches { get; set => SetLayout(ref field, value); }

    public override float ContentWidth => Items().Select(Layouts.WidthOf).DefaultIfEmpty().Max() + Padding.Width;

    public override float ContentHeight(float width)
    {
        var items = Items();
        return items.Sum(item => Layouts.HeightOf(item, WidthOf(item, width))) +
               Spacing * Math.Max(0, items.Count - 1) + Padding.Height;
    }

    protected override void Arrange(float width, float height)
    {
        var items = Items();
        var heights = Growth.Share(
            items, items.ConvertAll(item => Layouts.HeightOf(item, WidthOf(item, width))), height - Padding.Height, Spacing);
        var used = heights.Sum() + Spacing * Math.Max(0, items.Count - 1);
        var y = Padding.Top + MathF.Max(0, height - Padding.Height - used) * Align.Y();
        for (var i = 0; i < items.Count; i++)
        {
            var itemWidth = WidthOf(items[i], width);
            var x = Padding.Left + (width - Padding.Width - itemWidth) * Align.X();
            items[i].PlaceByLayout(x, y, itemWidth, heights[i]);
            y += heights[i] + Spacing;
        }
    }

    /// <summary>Returns the width of a child. Content whose size was not set wraps at the column's width.</summary>
    private float WidthOf(RectTransform item, float width)
    {
        var inner = width - Padding.Width;
        if (Stretches) return inner;
        var wanted = Layouts.WidthOf(item);
        return item.ExplicitSize.X > 0 ? wanted : MathF.Min(wanted, inner);
    }
}
