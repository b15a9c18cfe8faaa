namespace Vantra.Ui;

/// <summary>Children side by side, from left to right.</summary>
public sealed class Row : LayoutGroup
{
    public Row() => Align = Align.MiddleLeft;

    /// <summary>Children get the whole height of the row.</summary>
    [Authored] public bool Stretches { get; set => SetLayout(ref field, value); }

    public override float ContentWidth
    {
        get
        {
            var items = Items();
            return items.Sum(Layouts.WidthOf) + Spacing * Math.Max(0, items.Count - 1) + Padding.Width;
        }
    }

    public override float ContentHeight(float width)
    {
        var items = Items();
        var widths = Widths(items, width);
        return items.Select((item, i) => Layouts.HeightOf(item, widths[i])).DefaultIfEmpty().Max() + Padding.Height;
    }

    protected override void Arrange(float width, float height)
    {
        var items = Items();
        var widths = Widths(items, width);
        var inner = height - Padding.Height;
        var used = widths.Sum() + Spacing * Math.Max(0, items.Count - 1);
        var x = Padding.Left + MathF.Max(0, width - Padding.Width - used) * Align.X();
        for (var i = 0; i < items.Count; i++)
        {
            var itemHeight = Stretches ? inner : Layouts.HeightOf(items[i], widths[i]);
            items[i].PlaceByLayout(x, Padding.Top + (inner - itemHeight) * Align.Y(), widths[i], itemHeight);
            x += widths[i] + Spacing;
        }
    }

    private float[] Widths(List<RectTransform> items, float width) =>
        Growth.Share(items, items.ConvertAll(Layouts.WidthOf), width - Padding.Width, Spacing);
}
