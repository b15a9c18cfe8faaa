using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Places panels whose height depends on their contents.</summary>
internal static class TopPlace
{
    /// <param name="rect">Anchored to the top of its parent.</param>
    public static void SetTop(this RectTransform rect, float y, float height)
    {
        rect.SizeDelta = rect.SizeDelta with { Y = height };
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = -y - height / 2 };
    }
}
