using System.Numerics;
using Vantra.Ui;

namespace Vantra;

/// <summary>Shorthands to set single axes, to work with children, and to compare rectangles of the interface.</summary>
public static class TransformExtensions
{
    /// <summary>Moves the transform below a parent, to its origin.</summary>
    public static Transform ResetTransform(this Transform transform, Transform? parent)
    {
        transform.ResetTransform(); // so that components which wake below the parent are in place already
        transform.SetParent(parent, worldPoseStays: false);
        transform.LocalPosition = Vector3.Zero; // the local position of a rectangle depends on its new parent's size
        return transform;
    }

    public static void SetWorldXYPos(this Transform transform, float x, float y) => transform.Position = transform.Position with { X = x, Y = y };
    public static void SetWorldXPos(this Transform transform, float x) => transform.Position = transform.Position with { X = x };
    public static void SetWorldYPos(this Transform transform, float y) => transform.Position = transform.Position with { Y = y };
    public static void SetWorldZPos(this Transform transform, float z) => transform.Position = transform.Position with { Z = z };
    public static void SetLocalXPos(this Transform transform, float x) => transform.LocalPosition = transform.LocalPosition with { X = x };
    public static void SetLocalYPos(this Transform transform, float y) => transform.LocalPosition = transform.LocalPosition with { Y = y };
    public static void SetLocalZPos(this Transform transform, float z) => transform.LocalPosition = transform.LocalPosition with { Z = z };
    public static void AdjustLocalXPos(this Transform transform, float x) => transform.SetLocalXPos(transform.LocalPosition.X + x);
    public static void SetLocalXScale(this Transform transform, float x) => transform.LocalScale = transform.LocalScale with { X = x };
    public static void SetLocalYScale(this Transform transform, float y) => transform.LocalScale = transform.LocalScale with { Y = y };
    public static void SetLocalZScale(this Transform transform, float z) => transform.LocalScale = transform.LocalScale with { Z = z };

    public static Transform SetLocalXYScale(this Transform transform, float value)
    {
        transform.LocalScale = transform.LocalScale with { X = value, Y = value };
        return transform;
    }

    public static int GetActiveChildCount(this Transform transform) => transform.Children.Count(static child => child.IsActive());
    public static bool IsActive(this Transform? transform) => transform.Exists() && transform.Object.ActiveInHierarchy;
    public static bool HasComponent<T>(this Transform transform) where T : class => transform.Object.HasComponent<T>();

    /// <param name="immediately">Whether they are destroyed now instead of at the end of the frame. They leave the parent in both cases.</param>
    public static void DestroyChildren(this Transform transform, bool immediately = true)
    {
        while (transform.Children is [var child, ..])
        {
            child.Object.SetActive(false);
            if (immediately)
            {
                child.Object.DestroyNow();
                continue;
            }
            child.SetParent(null, worldPoseStays: false);
            child.Object.Destroy();
        }
    }

    public static List<Transform> GetChildrenWithAllocations(this Transform transform, Func<Transform, bool>? pred = null) =>
        [.. pred is null ? transform.Children : transform.Children.Where(pred)];

    /// <summary>Searches the direct children first, then below each of them.</summary>
    public static Transform? FindRecursive(this Transform transform, string childName) =>
        transform.Object.Find(childName)?.Transform ?? transform.Children.Select(child => child.FindRecursive(childName)).FirstOrDefault(static found => found is not null);

    /// <summary>Returns the corners in world space: lower left, upper left, upper right, lower right.</summary>
    public static Vector3[] Get4WorldCornersWithAllocations(this RectTransform rect)
    {
        var corners = new Vector3[4];
        rect.GetWorldCorners(corners);
        return corners;
    }

    public static Box GetWorldBoundsWithAllocations(this RectTransform rect)
    {
        var corners = rect.Get4WorldCornersWithAllocations();
        return Box.Between(corners[0], corners[2]);
    }

    public static Box GetWorldBounds(this RectTransform rect)
    {
        var area = rect.Area;
        return Box.Between(rect.ToWorldPoint(new(area.Min, 0)), rect.ToWorldPoint(new(area.Max, 0)));
    }

    /// <summary>Returns the lower left corner in the local space of another transform.</summary>
    public static Vector3 GetPositionInOtherObjectsCoordinates(this RectTransform rect, Transform coordinateSystem) =>
        coordinateSystem.ToLocalPoint(rect.ToWorldPoint(new(rect.Area.Min, 0)));

    public static bool ContainsObject(this RectTransform container, RectTransform rect)
    {
        var (outer, inner) = (container.GetWorldBounds(), rect.GetWorldBounds());
        return outer.Contains(inner.Min) && outer.Contains(inner.Max);
    }

    /// <summary>
    /// Moves an element inside the bounds. One that is larger is moved by its overhang at the lower and left edges,
    /// then back by that at the others.
    /// </summary>
    public static void EncloseMove(this RectTransform bounds, RectTransform element)
    {
        var (outer, inner) = (bounds.GetWorldBounds(), element.GetWorldBounds());
        if (!outer.Contains(inner.Min)) element.Position += Vector3.Max(outer.Min - inner.Min, Vector3.Zero) with { Z = outer.Min.Z - inner.Min.Z };
        if (!outer.Contains(inner.Max)) element.Position += Vector3.Min(outer.Max - inner.Max, Vector3.Zero) with { Z = outer.Max.Z - inner.Max.Z };
    }

    /// <summary>Returns the smallest rectangle around this one in the local space of another transform.</summary>
    public static Area ToLocal(this RectTransform rect, Transform toLocal)
    {
        var box = Box.Around(Array.ConvertAll(rect.Get4WorldCornersWithAllocations(), toLocal.ToLocalPoint));
        return Area.Between(box.Min.AsVector2(), box.Max.AsVector2());
    }

    /// <summary>Returns the common part of two rectangles: without width or height if they only touch, <c>default</c> if they are apart.</summary>
    public static Area IntersectionRect(this Area a, Area b)
    {
        var (min, max) = (Vector2.Max(a.Min, b.Min), Vector2.Min(a.Max, b.Max));
        return max.X >= min.X && max.Y >= min.Y ? Area.Between(min, max) : default;
    }

    public static Vector2 Abs(this Vector2 v) => Vector2.Abs(v);

    public static void AddListener(this PointerTrigger eventTrigger, PointerKind type, Action<PointerEvent> callback) => eventTrigger.Add(type, callback);

    /// <param name="camera">The camera that sees a rectangle in the scene; unused for one on a canvas.</param>
    /// <param name="isCanvasOverlay">Whether the rectangle belongs to a canvas, which covers the window.</param>
    public static int CountCornersVisibleFrom(this RectTransform rect, Camera? camera, bool isCanvasOverlay)
    {
        var (width, height) = Graphics.ScreenSize;
        var scale = rect.Object.GetAbove<Canvas>()?.Scale ?? 1;
        return rect.Get4WorldCornersWithAllocations().Count(corner =>
            (isCanvasOverlay ? corner * scale : camera!.WorldToScreen(corner)) is { X: >= 0, Y: >= 0, Z: >= 0 } seen && seen.X <= width && seen.Y <= height);
    }

    public static bool IsFullyVisibleFrom(this RectTransform rect, Camera? camera, bool isCanvasOverlay) => rect.CountCornersVisibleFrom(camera, isCanvasOverlay) == 4;
    public static bool IsVisibleFrom(this RectTransform rect, Camera? camera, bool isCanvasOverlay) => rect.CountCornersVisibleFrom(camera, isCanvasOverlay) > 0;
}
