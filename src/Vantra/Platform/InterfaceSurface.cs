using SkiaSharp;
using Vantra.Gui;
using Vantra.Ui;

namespace Vantra;

/// <summary>Draws the interface into the window, over what the cameras drew there.</summary>
internal sealed class InterfaceSurface : IDisposable
{
    private const long CacheLimit = 96 << 20;

    private readonly GRContext _context;
    private SKSurface? _surface;
    private readonly ShaderWarmUp _warmUp = new();
    private (int Width, int Height) _size;

    public InterfaceSurface()
    {
        // Skia would find OpenGL by itself only on a desktop with a display; for the "egl…" names it must get nothing.
        using var gl = GRGlInterface.CreateOpenGl(name => name.StartsWith("egl") ? 0 : NativeWindow.GetProcAddress(name));
        _context = GRContext.CreateGl(gl);
        _context.SetResourceCacheLimit(CacheLimit);
        Graphics.ResetState(); // otherwise samplers that Skia has bound would affect what the cameras draw before the first interface
        GameLoop.Current.Register(FrameStage.BeforeRender, int.MinValue, WarmUpNext);
        GameLoop.Current.Register(FrameStage.Interface, 0, Draw);
        UserInterface.Current.DrawsInto = DrawInto;
    }

    public void Dispose()
    {
        _surface?.Dispose();
        _context.Dispose();
    }

    private void Draw()
    {
        _context.ResetContext(); // the cameras have changed the OpenGL state that Skia caches
        UserInterface.Current.Draw(Surface().Canvas, _context);
        GuiPass.Current.Draw(Surface().Canvas);
        _context.Flush();
        Graphics.ResetState();
    }

    /// <summary>Continues the warm-up, before the cameras draw over it. The first picture does not wait for it.</summary>
    private void WarmUpNext()
    {
        if (_surface is null || _warmUp.IsDone || UserInterface.Current.Canvases is not [var canvas, ..]) return;
        _context.ResetContext();
        _warmUp.DrawNext(_surface.Canvas, canvas.Scale, _context);
        Graphics.RequestRedraw();
        Graphics.ResetState();
    }

    private void DrawInto(RenderTarget picture, uint layers)
    {
        if (Graphics.World.Device is not { } device) return;
        const uint rgba8 = 0x8058;
        var frame = picture.BeginDrawing(device);
        _context.ResetContext();
        using var target = new GRBackendRenderTarget(picture.Width, picture.Height, 0, 0, new GRGlFramebufferInfo(frame, rgba8));
        using var surface = SKSurface.Create(_context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        surface.Canvas.Clear(SKColors.Transparent);
        UserInterface.Current.Draw(surface.Canvas, _context, layers);
        _context.Flush();
        Graphics.ResetState();
    }

    private SKSurface Surface()
    {
        if (_surface != null && _size == Graphics.ScreenSize) return _surface;
        const uint rgba8 = 0x8058;
        _size = Graphics.ScreenSize;
        _surface?.Dispose();
        using var target = new GRBackendRenderTarget(_size.Width, _size.Height, 0, 8, new GRGlFramebufferInfo(0, rgba8));
        return _surface = SKSurface.Create(_context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }
}
