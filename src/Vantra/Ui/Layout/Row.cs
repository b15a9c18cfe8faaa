/*
 * Measures its children and places them from left to right, either aligned one by one or on a
 * common baseline. Widths come first, including the growth of children, because the height of a
 * text depends on the width at which it wraps. Measuring and placing share Widths and Lines, so
 * that the height reported for a width fits what is then placed.
 */
namespace Vantra.Ui;

/// <summary>Places children side by side, from left to right.</summary>
public sealed class Row : LayoutGroup
{
    public Row() => Align = Align.MiddleLeft;

    /// <summary>Whether children get the whole height of the row.</summary>
    [Authored] public bool Stretches { get; set => SetLayout(ref field, value); }

    /// <summary>Whether texts of different sizes share a baseline, such as a number and its unit. Everything else is centred.</summary>
    [Authored] public bool SharesBaseline { get; set => SetLayout(ref field, value); }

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
        if (SharesBaseline) return Lines.Of(items, widths).Height + Padding.Height;
        // Max fails on an empty sequence of floats; with the default, an empty row is as high as
        // its padding.
        return items.Select((item, i) => Layouts.HeightOf(item, widths[i])).DefaultIfEmpty().Max() + Padding.Height;
    }

    protected override void Arrange(float width, float height)
    {
        var items = Items();
        var widths = Widths(items, width);
        var inner = height - Padding.Height;
        var used = widths.Sum() + Spacing * Math.Max(0, items.Count - 1);
        // A row that is too wide starts at the left padding and runs over on the right, whatever
        // the alignment.
        var x = Padding.Left + MathF.Max(0, width - Padding.Width - used) * Align.X();
        var lines = SharesBaseline ? Lines.Of(items, widths) : default;
        for (var i = 0; i < items.Count; i++)
        {
            var itemHeight = Stretches ? inner : Layouts.HeightOf(items[i], widths[i]);
            var top = SharesBaseline
                ? (inner - lines.Height) * Align.Y() + lines.TopOf(items[i], widths[i], itemHeight)
                : (inner - itemHeight) * Align.Y();
            items[i].PlaceByLayout(x, Padding.Top + top, widths[i], itemHeight);
            x += widths[i] + Spacing;
        }
    }

    /// <summary>How far the texts of a row reach above and below their common baseline.</summary>
    private readonly record struct Lines(float Above, float Below)
    {
        public float Height => Above + Below;

        /// <summary>
        /// A number 40 high with its baseline at 32 and a unit 20 high with its baseline at 15 give
        /// 32 above and 8 below; the unit's top is then 32 - 15 = 17.
        /// </summary>
        public static Lines Of(List<RectTransform> items, float[] widths)
        {
            float above = 0, below = 0, others = 0;
            for (var i = 0; i < items.Count; i++)
            {
                var height = Layouts.HeightOf(items[i], widths[i]);
                if (Layouts.BaselineOf(items[i], widths[i], height) is not { } line)
                {
                    others = MathF.Max(others, height);
                    continue;
                }
                above = MathF.Max(above, line);
                below = MathF.Max(below, height - line);
            }
            // An item without a baseline that is higher than the texts adds half the difference on
            // both sides, so the texts stay in its middle: 60 against 40 makes it 42 above and 18
            // below.
            var more = MathF.Max(0, others - above - below) / 2;
            return new(above + more, below + more);
        }

        public float TopOf(RectTransform item, float width, float height) =>
            Layouts.BaselineOf(item, width, height) is { } line ? Above - line : (Height - height) / 2;
    }

    /// <summary>
    /// Children keep their widths if there is no free space. With 300 inside, widths of 100 and 50,
    /// a gap of 10 and growth of 1 and 3, the free 140 makes them 135 and 155.
    /// </summary>
    private float[] Widths(List<RectTransform> items, float width) =>
        Growth.Share(items, items.ConvertAll(Layouts.WidthOf), width - Padding.Width, Spacing);
}
