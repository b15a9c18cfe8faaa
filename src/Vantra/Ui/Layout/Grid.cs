/*
 * Measures and places children as a block of equal cells, without asking them for their own sizes.
 * Height and placement both take the column count from ColumnsIn, so they agree on the rows for a
 * given width.
 */
using System.Numerics;

namespace Vantra.Ui;

/// <summary>Places children of one size in rows, from the upper left.</summary>
public sealed class Grid : LayoutGroup
{
    [Authored] public Vector2 CellSize { get; set => SetLayout(ref field, value); } = new(100, 100);

    /// <summary>0 for as many as the width allows.</summary>
    [Authored] public int Columns { get; set => SetLayout(ref field, value); }

    /// <summary>Space between the rows; below 0, <see cref="LayoutGroup.Spacing"/> applies.</summary>
    [Authored] public float RowSpacing { get; set => SetLayout(ref field, value); } = -1;

    private float RowGap => RowSpacing < 0 ? Spacing : RowSpacing;

    public override float ContentWidth
    {
        get
        {
            var columns = Columns > 0 ? Columns : Items().Count;
            return columns * (CellSize.X + Spacing) - (columns > 0 ? Spacing : 0) + Padding.Width;
        }
    }

    public override float ContentHeight(float width)
    {
        var columns = ColumnsIn(width);
        // Rounds up: 7 items in 3 columns give (7 + 2) / 3 = 3 rows, and no items give 0.
        var rows = (Items().Count + columns - 1) / columns;
        return rows * (CellSize.Y + RowGap) - (rows > 0 ? RowGap : 0) + Padding.Height;
    }

    protected override void Arrange(float width, float height)
    {
        var items = Items();
        var columns = ColumnsIn(width);
        // The block is aligned as a whole, so a last row that is not full starts at its left edge.
        var rowWidth = Math.Min(columns, items.Count) * (CellSize.X + Spacing) - Spacing;
        var left = Padding.Left + (width - Padding.Width - rowWidth) * Align.X();
        var top = Padding.Top + MathF.Max(0, height - ContentHeight(width)) * Align.Y();
        for (var i = 0; i < items.Count; i++)
            items[i].PlaceByLayout(
                left + i % columns * (CellSize.X + Spacing), top + i / columns * (CellSize.Y + RowGap),
                CellSize.X, CellSize.Y);
    }

    /// <summary>
    /// The last cell has no gap after it, hence the added spacing: 320 with cells of 100 and gaps
    /// of 10 gives 330 / 110 = 3. At least 1, since callers divide by it.
    /// </summary>
    private int ColumnsIn(float width) =>
        Columns > 0 ? Columns : Math.Max(1, (int)((width - Padding.Width + Spacing) / (CellSize.X + Spacing)));
}
