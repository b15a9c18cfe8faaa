using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Aligns points of rectangles that may have different parents.</summary>
public static class SnapExtensions
{
    public static readonly Vector2 VerticalSensor = Vector2.UnitY, HorizontalSensor = Vector2.UnitX;

    /// <summary>Returns a vector with 1 on the view's scroll axis.</summary>
    public static Vector2 AxisSensor(this ScrollView scroll) => scroll.IsVertical ? VerticalSensor : HorizontalSensor;

    /// <summary>Returns the component of a vector along the view's scroll axis; <see cref="InverseAxisSensor"/> the one across it.</summary>
    public static Vector2 AxisSensor(this ScrollView scroll, Vector2 v) => v * scroll.AxisSensor();
    public static Vector2 InverseAxisSensor(this ScrollView scroll, Vector2 v) => v * (Vector2.One - scroll.AxisSensor());
    public static float CoordinateSensor(this ScrollView scroll, Vector2 raw) => scroll.IsVertical ? raw.Y : raw.X;

    /// <summary>Moves a rectangle so that one of its points meets a point of another.</summary>
    /// <param name="axisSensor">1 on the axes along which it may move.</param>
    public static void SnapRect(RectTransform maskRect, Vector2 maskEdge, RectTransform contentRect, Vector2 contentEdge, Vector2 axisSensor) =>
        contentRect.AnchoredPosition += contentRect.Distance(contentRect, contentEdge, maskRect, maskEdge) * axisSensor;

    public static void SnapRectMin(RectTransform maskRect, RectTransform contentRect, Vector2 axisSensor) =>
        SnapRect(maskRect, maskRect.Area.Min, contentRect, contentRect.Area.Min, axisSensor);

    public static void SnapRectMax(RectTransform maskRect, RectTransform contentRect, Vector2 axisSensor) =>
        SnapRect(maskRect, maskRect.Area.Max, contentRect, contentRect.Area.Max, axisSensor);

    public static void SnapRectCenter(RectTransform maskRect, RectTransform contentRect, Vector2 axisSensor) =>
        SnapRect(maskRect, maskRect.Area.Center, contentRect, contentRect.Area.Center, axisSensor);

    /// <summary>Scrolls so that a point of a tile meets a point of the view, as far as the content reaches.</summary>
    public static void SnapScroll(this ScrollView scroll, RectTransform scrollRect, Vector2 scrollPoint, RectTransform tile, Vector2 tilePoint)
    {
        scroll.Velocity = Vector2.Zero;
        var offset = scroll.AxisSensor(scrollRect.Distance(tile, tilePoint, scrollRect, scrollPoint));
        scroll.Content.AnchoredPosition = scroll.ClampContentPositionInScrollBounds(scrollRect, scroll.Content.AnchoredPosition + offset);
    }

    public static void SnapTileMin(this ScrollView scroll, RectTransform tile) => scroll.SnapScroll(scroll.Rect, scroll.Rect.Area.Min, tile, tile.Area.Min);
    public static void SnapTileMax(this ScrollView scroll, RectTransform tile) => scroll.SnapScroll(scroll.Rect, scroll.Rect.Area.Max, tile, tile.Area.Max);
    public static void SnapTileCenter(this ScrollView scroll, RectTransform tile) => scroll.SnapScroll(scroll.Rect, scroll.Rect.Area.Center, tile, tile.Area.Center);

    /// <summary>Returns the nearest position at which the content leaves no gap. Content that fits into the view rests at 0.</summary>
    public static Vector2 ClampContentPositionInScrollBounds(this ScrollView scroll, RectTransform scrollRect, Vector2 position)
    {
        var content = scroll.Content;
        var across = scroll.InverseAxisSensor(position);
        if (scroll.CoordinateSensor(scrollRect.Size) > scroll.CoordinateSensor(content.Size)) return across;
        var atMin = content.AnchoredPosition + content.Distance(content, content.Area.Min, scrollRect, scrollRect.Area.Min);
        var atMax = content.AnchoredPosition + content.Distance(content, content.Area.Max, scrollRect, scrollRect.Area.Max);
        return across + scroll.AxisSensor(Vector2.Clamp(position, Vector2.Min(atMin, atMax), Vector2.Max(atMin, atMax)));
    }

    /// <summary>Returns the vector between points of two rectangles, in the coordinates of a third.</summary>
    internal static Vector2 Distance(this RectTransform unit, RectTransform from, Vector2 fromPoint, RectTransform to, Vector2 toPoint)
    {
        var offset = unit.ToLocalVector(to.ToWorldPoint(new(toPoint, 0)) - from.ToWorldPoint(new(fromPoint, 0)));
        return new(offset.X, offset.Y);
    }
}
