using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Keeps a panel inside the screen's safe area, away from notches and rounded corners.</summary>
public sealed class UiSafeArea : UiComponent
{
    private (Area, System.Numerics.Vector2) _last;

    protected override void Update()
    {
        var area = Window.SafeArea;
        // The canvas only updates its size after this frame's steps.
        if (Object.GetAbove<Canvas>() is not { PixelSize: { X: > 0, Y: > 0 } size } || (area, size) == _last) return;
        _last = (area, size);
        (Rect.AnchorMin, Rect.AnchorMax) = (area.Min / size, area.Max / size);
    }
}
