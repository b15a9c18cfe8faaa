using System.Numerics;
using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// The root of an interface: 1920×1080 units that scale to the window. A wider window shows more at the sides, a
/// higher one more above and below.
/// </summary>
public sealed class Canvas : UiComponent
{
    private const float RefResolutionX = 1920, RefResolutionY = 1080;

    /// <summary>Width by height; in a narrower window, the width determines the scale instead of the height.</summary>
    private const float MinAspect = 1.7777778f;

    /// <summary>Canvases are drawn by ascending order.</summary>
    [Authored]
    public int Order
    {
        get;
        set
        {
            field = value;
            if (IsRunning) UserInterface.Current.Place(this);
        }
    }

    /// <summary>Whether presses can begin on this canvas. Those that have begun still end there.</summary>
    [Authored] public bool TakesPointer { get; set; } = true;

    /// <summary>Size in pixels of the window that the canvas fills.</summary>
    public Vector2 PixelSize { get; private set; }

    /// <summary>Pixels per unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Converts a point from pixels of the window to canvas units, both with y up.</summary>
    public Vector2 FromPixels(Vector2 point) => point / Scale;

    internal SKRect Box => new(0, 0, Rect.SizeDelta.X, Rect.SizeDelta.Y);

    internal void FitTo(Vector2 pixels)
    {
        if (pixels == PixelSize || pixels.X <= 0 || pixels.Y <= 0) return;
        PixelSize = pixels;
        Scale = pixels.X / pixels.Y < MinAspect ? pixels.X / RefResolutionX : pixels.Y / RefResolutionY;
        Rect.AnchorMin = Rect.AnchorMax = Rect.Pivot = Vector2.Zero;
        Rect.AnchoredPosition = Vector2.Zero;
        Rect.SizeDelta = pixels / Scale;
    }

    protected internal override void OnEnable() => UserInterface.Current.Place(this);
    protected internal override void OnDisable() => UserInterface.Current.Remove(this);
}
