using System.Text;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Vantra;

/// <summary>
/// The desktop window with its OpenGL 4.1 context, or an invisible one where there is no display. It is hidden until
/// <see cref="Show"/>. All members must be used on the thread that created it.
/// </summary>
public sealed unsafe class NativeWindow : IDisposable
{
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;

    /// <param name="left">Where the player left the window last; null for the middle of the main screen.</param>
    /// <param name="offscreen">Draws without a display; nothing appears on one that exists.</param>
    /// <exception cref="InvalidOperationException">There is no display, or no OpenGL 4.1 on it.</exception>
    public NativeWindow(string title, int width, int height, bool offscreen = false, WindowPlace? left = null)
    {
        // This driver needs no display, and Mesa's software renderer no graphics card; the hint must be set before the first
        // SDL call. Other systems have no such driver, but always a display: there the window stays hidden.
        if (offscreen && OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw Failure("video cannot be initialised");

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 4);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 1);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DOUBLEBUFFER, 1);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8); // the interface clips with it

        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE |
                    SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        var (x, y) = ((int)SDL_WINDOWPOS_CENTERED, (int)SDL_WINDOWPOS_CENTERED);
        if (left?.FitInto(Screens()) is { } place)
        {
            (x, y, width, height) = ((int)place.Inside.X, (int)place.Inside.Y, (int)place.Inside.Width, (int)place.Inside.Height);
            if (place.IsLargest) flags |= SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        }
        else if (!offscreen)
        {
            (width, height) = FitScreen(width, height);
        }
        _window = Create(title, x, y, width, height, flags);
        if (_window == null) throw Failure("the window cannot be created");
        _context = SDL_GL_CreateContext(_window);
        if (_context == null) throw Failure("an OpenGL 4.1 context cannot be created");
        Gl = GL.GetApi(GetProcAddress);
    }

    public GL Gl { get; }

    /// <summary>Size in pixels, which on scaled displays is not the size in points.</summary>
    public (int Width, int Height) PixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            return (width, height);
        }
    }

    /// <summary>Pixels per point.</summary>
    public float PixelDensity => SDL_GetWindowPixelDensity(_window) is > 0 and var density ? density : 1;

    /// <summary>Dots per inch, derived from the desktop's scale; 0 where that is unknown.</summary>
    public float Dpi => SDL_GetWindowDisplayScale(_window) * 96;

    public SDL_Window* Handle => _window;

    /// <summary>Address of an OpenGL function, also for Skia; 0 when the driver lacks it.</summary>
    public static nint GetProcAddress(string name)
    {
        fixed (byte* text = Encoding.UTF8.GetBytes(name + '\0')) return SDL_GL_GetProcAddress(text);
    }

    /// <summary>Shows why there is no window: a player who started the program by a click sees no console.</summary>
    public static void ShowError(string title, string reason) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, reason, null);

    public void Show() => SDL_ShowWindow(_window);

    /// <summary>Resizes the window and centres it on the screen.</summary>
    public void Resize(int width, int height)
    {
        SDL_SetWindowSize(_window, width, height);
        SDL_SetWindowPosition(_window, (int)SDL_WINDOWPOS_CENTERED, (int)SDL_WINDOWPOS_CENTERED);
    }

    /// <summary>Sets the icon on Linux; elsewhere it comes from the program's file.</summary>
    public void ShowIcon(SKImage icon)
    {
        using var pixels = icon.PeekPixels();
        var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PIXELFORMAT_RGBA32, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(_window, surface); // keeps a copy
        SDL_DestroySurface(surface);
    }

    /// <summary>Waits until the desktop has applied the requested size.</summary>
    public void Sync() => SDL_SyncWindow(_window);

    /// <summary>
    /// Covers the whole window with the middle of a picture. The processor scales it and brings it into the window's pixel
    /// format, so that the device only copies it: anything else would wait for a shader to be compiled.
    /// </summary>
    public void Fill(SKBitmap picture)
    {
        var (width, height) = PixelSize;
        using var sized = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        using (var canvas = new SKCanvas(sized))
        using (var image = SKImage.FromBitmap(picture))
        {
            var scale = MathF.Max(width / (float)picture.Width, height / (float)picture.Height);
            var (wide, high) = (picture.Width * scale, picture.Height * scale);
            canvas.DrawImage(image, SKRect.Create((width - wide) / 2, (height - high) / 2, wide, high), new SKSamplingOptions(SKFilterMode.Linear));
        }
        var (texture, frame) = (Gl.GenTexture(), Gl.GenFramebuffer());
        Gl.BindTexture(TextureTarget.Texture2D, texture);
        Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Bgra, PixelType.UnsignedByte, (void*)sized.GetPixels());
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
        Gl.FramebufferTexture2D(FramebufferTarget.ReadFramebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        // Pictures begin with the highest row, OpenGL with the lowest.
        Gl.BlitFramebuffer(0, height, width, 0, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, 0);
        Gl.DeleteFramebuffer(frame);
        Gl.DeleteTexture(texture);
    }

    public void Present() => SDL_GL_SwapWindow(_window);

    public void Dispose()
    {
        Gl.Dispose();
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }

    /// <summary>Creates the window in its final place; moving it there later would be visible.</summary>
    private static SDL_Window* Create(string title, int x, int y, int width, int height, SDL_WindowFlags flags)
    {
        var properties = SDL_CreateProperties();
        SDL_SetStringProperty(properties, SDL_PROP_WINDOW_CREATE_TITLE_STRING, title);
        SDL_SetNumberProperty(properties, SDL_PROP_WINDOW_CREATE_X_NUMBER, x);
        SDL_SetNumberProperty(properties, SDL_PROP_WINDOW_CREATE_Y_NUMBER, y);
        SDL_SetNumberProperty(properties, SDL_PROP_WINDOW_CREATE_WIDTH_NUMBER, width);
        SDL_SetNumberProperty(properties, SDL_PROP_WINDOW_CREATE_HEIGHT_NUMBER, height);
        SDL_SetNumberProperty(properties, SDL_PROP_WINDOW_CREATE_FLAGS_NUMBER, (long)flags);
        var window = SDL_CreateWindowWithProperties(properties);
        SDL_DestroyProperties(properties);
        return window;
    }

    /// <summary>Returns the usable area of each screen, the main one first.</summary>
    private static List<Area> Screens()
    {
        var screens = new List<Area>();
        using var displays = SDL_GetDisplays();
        for (var i = 0; i < displays?.Count; i++)
        {
            SDL_Rect room;
            if (SDL_GetDisplayUsableBounds(displays[i], &room)) screens.Add(new(room.x, room.y, room.w, room.h));
        }
        return screens;
    }

    /// <summary>
    /// Shrinks the window on small screens, where its title bar would lie beyond the edge. Windows counts in pixels, so the
    /// window is enlarged on high-resolution screens.
    /// </summary>
    private static (int Width, int Height) FitScreen(int width, int height)
    {
        var display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(display, &room)) return (width, height);
        var largest = .9f * Math.Min((float)room.w / width, (float)room.h / height);
        var scale = Math.Min(Math.Max(SDL_GetDisplayContentScale(display), 1), largest);
        return ((int)(width * scale), (int)(height * scale));
    }

    private static InvalidOperationException Failure(string what) => new($"{what}: {SDL_GetError()}");
}
