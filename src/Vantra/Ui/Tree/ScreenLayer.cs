using SkiaSharp;

namespace Vantra.Ui;

/// <summary>
/// The root of a screen. The screen is kept as one picture that is drawn again only when something in it changed,
/// unless it is live.
/// </summary>
public sealed class ScreenLayer : UiComponent
{
    private SKSurface? _picture;
    private SKSizeI _size;

    /// <summary>
    /// Drawn straight into the window in every frame: for instruments, which change all the time.
    /// </summary>
    [Authored] public bool IsLive { get; set => SetPaint(ref field, value); }

    /// <summary>Off, no press begins on this screen. Presses that began still end there.</summary>
    [Authored] public bool TakesPointer { get; set; } = true;

    /// <summary>Whether the kept picture is older than the screen.</summary>
    internal bool NeedsPaint { get; set; } = true;

    protected internal override void OnEnable()
    {
        Rect.Layer = this;
        MarkPaint();
    }

    protected internal override void OnDisable()
    {
        Rect.Layer = null;
        DropPicture();
        MarkPaint();
    }

    /// <summary>The kept picture, to be drawn anew when <see cref="NeedsPaint"/> says so.</summary>
    internal SKSurface GetPicture(SKSizeI size, GRContext? context)
    {
        if (_picture != null && _size == size) return _picture;
        DropPicture();
        var info = new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        _size = size;
        return _picture = context is null ? SKSurface.Create(info) : SKSurface.Create(context, true, info);
    }

    private void DropPicture()
    {
        _picture?.Dispose();
        _picture = null;
        NeedsPaint = true;
    }
}
