using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// The root of a screen. Unless the screen is live, it is cached as a picture, which is only drawn again
/// when something in it has changed.
/// </summary>
public sealed class ScreenLayer : UiComponent
{
    private SKSurface? _picture;
    private SKSizeI _size;

    /// <summary>Whether the screen is drawn directly into the window in every frame: for instruments, which change all the time.</summary>
    [Authored] public bool IsLive { get; set => SetPaint(ref field, value); }

    /// <summary>Whether presses can begin on this screen. Those that have begun still end there.</summary>
    [Authored] public bool TakesPointer { get; set; } = true;

    /// <summary>
    /// Whether the screen keeps showing what was last drawn, until it is hidden, whatever happens to its contents. Only the root and its children
    /// can still be moved and faded. Has no effect on a live screen.
    /// </summary>
    public bool IsFrozen { get; set; }

    /// <summary>Whether the cached picture is older than the screen.</summary>
    internal bool NeedsPaint { get; set; } = true;

    /// <summary>The parts as they were last drawn.</summary>
    internal List<ScreenPart> Parts { get; } = [];

    protected internal override void OnEnable()
    {
        Rect.Layer = this;
        MarkPaint();
    }

    protected internal override void OnDisable()
    {
        Rect.Layer = null;
        IsFrozen = false;
        DropParts();
        DropPicture();
        MarkPaint();
    }

    /// <summary>Returns the cached picture, which must be drawn again if <see cref="NeedsPaint"/> is set.</summary>
    internal SKSurface GetPicture(SKSizeI size, GRContext? context)
    {
        if (_picture != null && _size == size) return _picture;
        DropPicture();
        var info = new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        _size = size;
        return _picture = context is null ? SKSurface.Create(info) : SKSurface.Create(context, true, info);
    }

    internal void DropParts()
    {
        foreach (var part in Parts) part.Picture.Dispose();
        Parts.Clear();
    }

    private void DropPicture()
    {
        _picture?.Dispose();
        _picture = null;
        NeedsPaint = true;
    }
}
