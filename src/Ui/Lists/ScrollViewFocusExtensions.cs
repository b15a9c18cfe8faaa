using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Scrolls an item to the centre of its scroll view.</summary>
public static class ScrollViewFocusExtensions
{
    public static void FocusOnItem(this ScrollView scrollRect, RectTransform item) =>
        scrollRect.Position = scrollRect.CalculateFocusedScrollPosition(item);

    public static Vector2 CalculateFocusedScrollPosition(this ScrollView scrollRect, RectTransform item)
    {
        var content = scrollRect.Content;
        var center = content.ToLocalPoint(item.ToWorldPoint(new(item.Area.Center, 0)));
        return scrollRect.CalculateFocusedScrollPosition(new Vector2(center.X, center.Y) + content.Size * content.Pivot);
    }

    /// <param name="focusPoint">Relative to the lower left corner of the content.</param>
    /// <returns>The scroll position that centres the point, within the bounds of the content.</returns>
    public static Vector2 CalculateFocusedScrollPosition(this ScrollView scrollRect, Vector2 focusPoint)
    {
        var position = scrollRect.Position;
        var view = ((RectTransform)scrollRect.Content.Parent!).Size;
        for (var axis = 0; axis < 2; axis++)
        {
            if (!(axis == 0 ? scrollRect.IsHorizontal : scrollRect.IsVertical)) continue;
            var scale = axis == 0 ? scrollRect.Content.LocalScale.X : scrollRect.Content.LocalScale.Y;
            var hidden = scrollRect.Content.Size[axis] * scale - view[axis];
            if (hidden > 0) position[axis] = Math.Clamp((scale * focusPoint[axis] - view[axis] / 2) / hidden, 0, 1);
        }
        return position;
    }
}
