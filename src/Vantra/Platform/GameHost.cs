using System.Runtime.InteropServices;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using Vantra.Ui;
using static SDL.SDL3;

namespace Vantra;

/// <summary>Runs a game in a window: passes on the desktop's events, runs the frames and presents them.</summary>
public sealed class GameHost : IDisposable
{
    private readonly NativeWindow _window;
    private readonly DesktopEvents _events;
    private readonly InterfaceSurface _interface;
    private readonly WindowPlaceSaver _memory;
    private readonly bool _isOffscreen;
    private bool _hasSplash;

    /// <param name="slow">The window's size on machines without a graphics card, unless the player has chosen one before.</param>
    /// <param name="offscreen">Whether the game runs without a display and shows nothing; <see cref="Capture"/> returns its picture.</param>
    /// <param name="opened">Called as soon as the window is open, a while before the game can draw into it.</param>
    /// <exception cref="InvalidOperationException">The machine cannot open such a window.</exception>
    public GameHost(string title, int width, int height, (int Width, int Height)? slow = null, bool offscreen = false, Action<GameHost>? opened = null)
    {
        _isOffscreen = offscreen;
        var left = offscreen ? null : WindowPlaceSaver.Left;
        _window = new(title, width, height, offscreen, left);
        _memory = new(_window);
        Loop = new();
        Device.Read(_window.Gl);
        if (Device.DrawsInSoftware) ProcessMemory.RetainFreedMemory();
        if (!offscreen)
        {
            Loop.Desktop = new NativeDesktop(_window);
            if (left is null && Device.DrawsInSoftware && slow is { } size) _window.Resize(size.Width, size.Height);
            Vantra.Window.Restore();
            _window.Show();
            if (left is null) _memory.Save(); // the player may maximise it immediately
            opened?.Invoke(this);
        }
        (Loop.Window.Size, Loop.Window.Dpi) = (new(_window.PixelSize.Width, _window.PixelSize.Height), _window.Dpi);
        _events = new(_window);
        Graphics.Attach(_window.Gl);
        _interface = new();
        Loop.Register(FrameStage.BeforeRender, int.MinValue, ClearUnlessCovered);
        if (offscreen) return;

        SDL_DisableScreenSaver(); // a race has moments without a key pressed
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD)) Log.Warning($"Gamepads are not available: {SDL_GetError()}");
    }

    public GameLoop Loop { get; }

    /// <summary>Runs until the window is closed, the game quits, or the system asks the program to end.</summary>
    public void Run()
    {
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
        var pacer = new FramePacer(_window);
        var skipper = new IdleFrameSkipper(Loop);
        var isShown = true;
        while (!Loop.Window.IsQuitting)
        {
            var seconds = pacer.Next(Window.FrameRateLimit, isShown);
            _events.Pump();
            _memory.Update(seconds);
            isShown = Loop.Step(seconds, () => !ShowsSplash() && skipper.ShouldDraw());
            if (isShown) _window.Present();
        }
        _memory.Save();

        void Quit(PosixSignalContext signal)
        {
            signal.Cancel = true; // the current frame is finished, and the game saves
            Loop.Post(Window.Quit);
        }
    }

    /// <summary>Sets the icon for the desktop's lists of windows, on systems where the program's file has none.</summary>
    public void ShowIcon(SKImage icon) => _window.ShowIcon(icon);

    /// <summary>Reads a picture for <see cref="ShowSplash"/>, on another thread.</summary>
    public static Task<SKBitmap?> ReadSplash(string address) =>
        Task.Run(() => Assets.ReadFile(address) is { } file ? PictureFile.Decode(file) : null);

    /// <summary>Shows a splash screen: fills the newly opened window with the middle of a picture until the game has something to show.</summary>
    public void ShowSplash(SKBitmap picture)
    {
        _window.Sync();
        _window.Present(); // some drivers apply the new size only then
        _window.Fill(picture);
        _window.Present();
        _hasSplash = true;
    }

    private bool ShowsSplash() => _hasSplash = _hasSplash && Graphics.World.Cameras.Count == 0 && Loop.Part<UserInterface>().IsEmpty;

    /// <summary>Runs one frame of a given length and shows it.</summary>
    /// <param name="draws">Whether the frame is drawn; false for moments that are not shown.</param>
    public void Step(double seconds, bool draws = true)
    {
        _events.Pump();
        Loop.Step(seconds, draws);
        if (draws && !_isOffscreen) _window.Present();
    }

    /// <summary>Returns the picture of the last frame. Only for offscreen games: a window's picture is lost once it was presented.</summary>
    public unsafe SKBitmap Capture()
    {
        var (width, height) = _window.PixelSize;
        var picture = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        var row = width * 4;
        var pixels = new byte[row * height];
        _window.Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, 0);
        _window.Gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels.AsSpan());
        Graphics.ResetState();
        // OpenGL begins with the lowest row, pictures with the highest.
        for (var y = 0; y < height; y++)
            pixels.AsSpan((height - 1 - y) * row, row).CopyTo(new Span<byte>((byte*)picture.GetPixels() + y * row, row));
        return picture;
    }

    /// <summary>Clears the window if no camera does; the interface would otherwise be drawn over its own last picture.</summary>
    private static void ClearUnlessCovered()
    {
        foreach (var camera in Graphics.World.Cameras)
            if (camera.Target is null && camera.Clear != CameraClear.Depth) return;
        Graphics.Clear(Color.Black);
    }

    public void Dispose()
    {
        Loop.Dispose();
        AppData.Preferences.Flush();
        _interface.Dispose();
        _events.Dispose();
        _window.Dispose();
    }
}
