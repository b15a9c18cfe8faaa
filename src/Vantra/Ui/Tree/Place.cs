using System.Numerics;

namespace Vantra.Ui;

/// <summary>
/// Creates the usual places of interface objects. Distances are measured from the upper left corner, y down, as in designs;
/// code that moves objects later uses <see cref="RectTransform"/>, whose y runs up.
/// </summary>
public static class Place
{
    private const float LowestQuarter = 800;

    // The grid of all screens, 64 from either side: a left column, a right one, and the space between them.
    private const float Margin = 64, Column = 436, Gap = 16, Inner = 1920 - 2 * Margin, Half = (Inner - Gap) / 2;

    /// <summary>For the one button that continues: at the lower right, over the panels there.</summary>
    public static RectTransform MainButton => OnScreen(1433, 888, 410, 128);

    /// <summary>Returns a rectangle measured from one corner, edge or the middle of its parent.</summary>
    /// <param name="x">From the parent's side that <paramref name="hold"/> names; from the middle it may be negative.</param>
    /// <param name="hold">The part of the parent to which the rectangle is anchored.</param>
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
    /// Returns a rectangle from a design for the whole canvas, 1920×1080. In a wider window the design stays together in the
    /// middle. In a higher one it is divided in one place only: what begins in its lowest quarter is anchored to the bottom,
    /// everything else to the top. So no row is ever torn apart.
    /// </summary>
    public static RectTransform OnScreen(float x, float y, float width, float height) =>
        OnScreen(x, y, width, height, y < LowestQuarter ? Align.TopCenter : Align.BottomCenter);

    /// <summary>The left column of a screen.</summary>
    /// <param name="hold">As in <see cref="OnScreen(float,float,float,float,Align)"/>; if null, a low row is anchored to the bottom.</param>
    public static RectTransform Left(float y, float height, Align? hold = null) => OnGrid(Margin, y, Column, height, hold);

    /// <summary>The right column.</summary>
    public static RectTransform Right(float y, float height, Align? hold = null) => OnGrid(Margin + Inner - Column, y, Column, height, hold);

    /// <summary>
    /// Makes a place that begins at the top grow with the window, so that it keeps its distance from the lower edge. For
    /// scrolling content, and for panels beside the lowest rows: <c>Place.Right(144, 872).StretchDown()</c>
    /// </summary>
    public static RectTransform StretchDown(this RectTransform place)
    {
        var (middle, half) = (place.AnchoredPosition.Y, place.SizeDelta.Y / 2);
        var (above, below) = (-middle - half, 1080 + middle - half);
        place.AnchorMin = place.AnchorMin with { Y = 0 };
        place.AnchoredPosition = place.AnchoredPosition with { Y = (below - above) / 2 };
        place.SizeDelta = place.SizeDelta with { Y = -below - above };
        return place;
    }

    /// <summary>The space beside the left column.</summary>
    public static RectTransform BesideLeft(float y, float height, Align? hold = null) => OnGrid(Margin + Column + Gap, y, Inner - Column - Gap, height, hold);

    /// <summary>The space beside the right column.</summary>
    public static RectTransform BesideRight(float y, float height, Align? hold = null) => OnGrid(Margin, y, Inner - Column - Gap, height, hold);

    public static RectTransform LeftHalf(float y, float height, Align? hold = null) => OnGrid(Margin, y, Half, height, hold);

    public static RectTransform RightHalf(float y, float height, Align? hold = null) => OnGrid(Margin + Half + Gap, y, Half, height, hold);

    /// <summary>The whole width of the grid.</summary>
    public static RectTransform Whole(float y, float height, Align? hold = null) => OnGrid(Margin, y, Inner, height, hold);

    /// <summary>In the middle, with a comfortable width for reading.</summary>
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

    /// <summary>The whole width of the parent, measured from the top.</summary>
    public static RectTransform Across(float y, float height, float left = 0, float right = 0) => new()
    {
        AnchorMin = new(0, 1),
        AnchorMax = new(1, 1),
        AnchoredPosition = new((left - right) / 2, -y - height / 2),
        SizeDelta = new(-left - right, height),
    };

    /// <summary>The whole height of the parent, measured from the left: for the content of a strip that scrolls sideways.</summary>
    public static RectTransform Along(float x, float width, float top = 0, float bottom = 0) => new()
    {
        AnchorMin = new(0, 0),
        AnchorMax = new(0, 1),
        AnchoredPosition = new(x + width / 2, (bottom - top) / 2),
        SizeDelta = new(width, -top - bottom),
    };

    /// <summary>For a child of a row, column or grid, which sets its position. 0 for the length that the content needs.</summary>
    public static RectTransform Size(float width = 0, float height = 0) => new() { SizeDelta = new(width, height) };

    /// <param name="hold">Only the vertical part counts: whether the rectangle is anchored to the top, middle or bottom of the window.</param>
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
