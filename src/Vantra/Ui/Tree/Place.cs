using System.Numerics;

namespace Vantra.Ui;

/// <summary>
/// The usual places of an interface object. Distances run from the upper left corner, y down, as designs give them;
/// code that moves things later uses <see cref="RectTransform"/>, whose y runs up.
/// </summary>
public static class Place
{
    private const float LowestQuarter = 800;

    // The grid on which screens stand, 64 from either side: a column at the left, one at the right, and what is between them.
    private const float Margin = 64, Column = 436, Gap = 16, Inner = 1920 - 2 * Margin, Half = (Inner - Gap) / 2;

    /// <summary>For the one button that leads on: at the lower right, over the panels there.</summary>
    public static RectTransform MainAnswer => OnScreen(1433, 888, 410, 128);

    /// <summary>A rectangle measured from one corner, edge or the middle of its parent.</summary>
    /// <param name="x">From the parent's side that <paramref name="hold"/> names; from the middle it may be negative.</param>
    /// <param name="hold">What the rectangle stays with when the parent changes its size.</param>
    public static RectTransform At(float x, float y, float width, float height, Align hold = Align.TopLeft)
    {
        // The pivot is the middle, about which controls scale and turn.
        var anchor = new Vector2(hold.X(), 1 - hold.Y());
        var inward = new Vector2(anchor.X == 1 ? -1 : 1, anchor.Y == 0 ? 1 : -1);
        var middle = new Vector2(
            anchor.X == .5f ? x : x + width / 2,
            anchor.Y == .5f ? y : y + height / 2) * inward;
        return new() { AnchorMin = anchor, AnchorMax = anchor, AnchoredPosition = middle, SizeDelta = new(width, height) };
    }

    /// <summary>
    /// A rectangle of a design for the whole canvas, 1920×1080. In a wider window the design stays together in the middle. In a
    /// higher one it parts in one place only: what begins in its lowest quarter stands at the bottom, all else at the top. So no row
    /// is ever torn.
    /// </summary>
    public static RectTransform OnScreen(float x, float y, float width, float height) =>
        OnScreen(x, y, width, height, y < LowestQuarter ? Align.TopCenter : Align.BottomCenter);

    /// <summary>The left column of a screen.</summary>
    /// <param name="hold">As in <see cref="OnScreen(float,float,float,float,Align)"/>; without one a low row stands at the bottom.</param>
    public static RectTransform Left(float y, float height, Align? hold = null) => OnGrid(Margin, y, Column, height, hold);

    /// <summary>The right column.</summary>
    public static RectTransform Right(float y, float height, Align? hold = null) => OnGrid(Margin + Inner - Column, y, Column, height, hold);

    /// <summary>
    /// A place on the screen that begins at the top grows with the window: it keeps its distance from the lower edge. For what
    /// scrolls, and for panels beside the lowest rows: <c>Place.Right(144, 872).Down()</c>
    /// </summary>
    public static RectTransform Down(this RectTransform place)
    {
        var (middle, half) = (place.AnchoredPosition.Y, place.SizeDelta.Y / 2);
        var (above, below) = (-middle - half, 1080 + middle - half);
        place.AnchorMin = place.AnchorMin with { Y = 0 };
        place.AnchoredPosition = place.AnchoredPosition with { Y = (below - above) / 2 };
        place.SizeDelta = place.SizeDelta with { Y = -below - above };
        return place;
    }

    /// <summary>All that the left column leaves.</summary>
    public static RectTransform BesideLeft(float y, float height, Align? hold = null) => OnGrid(Margin + Column + Gap, y, Inner - Column - Gap, height, hold);

    /// <summary>All that the right column leaves.</summary>
    public static RectTransform BesideRight(float y, float height, Align? hold = null) => OnGrid(Margin, y, Inner - Column - Gap, height, hold);

    public static RectTransform LeftHalf(float y, float height, Align? hold = null) => OnGrid(Margin, y, Half, height, hold);

    public static RectTransform RightHalf(float y, float height, Align? hold = null) => OnGrid(Margin + Half + Gap, y, Half, height, hold);

    /// <summary>From one side to the other.</summary>
    public static RectTransform Whole(float y, float height, Align? hold = null) => OnGrid(Margin, y, Inner, height, hold);

    /// <summary>In the middle, as wide as a text is read well.</summary>
    public static RectTransform Centre(float y, float height, Align? hold = null) => OnGrid(460, y, 1000, height, hold);

    /// <summary>The whole parent, less the given distances from its sides.</summary>
    public static RectTransform Fill(float left = 0, float top = 0, float right = 0, float bottom = 0) => new()
    {
        AnchorMin = Vector2.Zero,
        AnchorMax = Vector2.One,
        AnchoredPosition = new Vector2(left - right, bottom - top) / 2,
        SizeDelta = new(-left - right, -top - bottom),
    };

    /// <summary>The middle of the parent.</summary>
    public static RectTransform Middle(float width, float height) => At(0, 0, width, height, Align.Center);

    /// <summary>Whole width, measured from the top.</summary>
    public static RectTransform Across(float y, float height, float left = 0, float right = 0) => new()
    {
        AnchorMin = new(0, 1),
        AnchorMax = new(1, 1),
        AnchoredPosition = new((left - right) / 2, -y - height / 2),
        SizeDelta = new(-left - right, height),
    };

    /// <summary>Whole height, measured from the left: the content of a strip that scrolls sideways.</summary>
    public static RectTransform Along(float x, float width, float top = 0, float bottom = 0) => new()
    {
        AnchorMin = new(0, 0),
        AnchorMax = new(0, 1),
        AnchoredPosition = new(x + width / 2, (bottom - top) / 2),
        SizeDelta = new(width, -top - bottom),
    };

    /// <summary>For a child of a row, column or grid, which finds its position. 0 leaves that length to the content.</summary>
    public static RectTransform Size(float width = 0, float height = 0) => new() { SizeDelta = new(width, height) };

    /// <param name="hold">Of this, the height counts: whether the rectangle stays with top, middle or bottom of the window.</param>
    public static RectTransform OnScreen(float x, float y, float width, float height, Align hold)
    {
        var anchor = new Vector2(.5f, 1 - hold.Y());
        var middle = new Vector2(x + width / 2, 1080 - y - height / 2);
        return new()
        {
            AnchorMin = anchor,
            AnchorMax = anchor,
            AnchoredPosition = middle - anchor * new Vector2(1920, 1080),
            SizeDelta = new(width, height),
        };
    }

    private static RectTransform OnGrid(float x, float y, float width, float height, Align? hold) =>
        hold is { } side ? OnScreen(x, y, width, height, side) : OnScreen(x, y, width, height);
}
