using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>Finds the topmost object at a point, in the reverse order of drawing.</summary>
internal static class HitTest
{
    /// <param name="pixel">From the lower left of the window.</param>
    /// <param name="onlyActive">Whether canvases and screens that take no presses are skipped.</param>
    public static (SceneObject? Object, Canvas? Canvas) Find(
        IReadOnlyList<Canvas> canvases, Vector2 pixel, bool onlyActive = true)
    {
        for (var i = canvases.Count - 1; i >= 0; i--)
        {
            var canvas = canvases[i];
            if (onlyActive && !canvas.TakesPointer) continue;
            var box = canvas.Box;
            var point = canvas.FromPixels(pixel);
            if (Find(canvas.Rect, box, new(point.X, box.Height - point.Y), onlyActive) is { } found) return (found, canvas);
        }
        return default;
    }

    private static SceneObject? Find(RectTransform rect, SKRect box, Vector2 point, bool onlyActive)
    {
        if (onlyActive && rect.Layer is { TakesPointer: false }) return null;
        if (rect.IsRotatedOrScaled)
        {
            if (!rect.GetMatrix(box).TryInvert(out var back)) return null; // scaled to nothing
            var turned = back.MapPoint(point.X, point.Y);
            point = new(turned.X, turned.Y);
        }
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is UiGroup { Enabled: true, CatchesPointer: false }) return null;
            if (components[i] is Mask { Enabled: true } && !box.Contains(point.X, point.Y)) return null;
        }
        var children = rect.Children;
        for (var i = children.Count - 1; i >= 0; i--)
            if (children[i] is RectTransform child && child.Object.ActiveSelf &&
                Find(child, child.GetBox(box), point, onlyActive) is { } found)
                return found;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Graphic { Enabled: true, CatchesPointer: true } graphic && graphic.Contains(point, box))
                return rect.Object;
        return null;
    }
}
