using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Keeps a panel where no notch or rounded corner covers it.</summary>
public sealed class UiSafeArea : UiComponent
{
    private Area _lastSafeArea;

    protected override void Update()
    {
        var area = Window.SafeArea;
        if (area == _lastSafeArea || Object.GetAbove<Canvas>() is not { PixelSize: { X: > 0, Y: > 0 } size }) return;
        _lastSafeArea = area;
        (Rect.AnchorMin, Rect.AnchorMax) = (area.Min / size, area.Max / size);
    }
}
