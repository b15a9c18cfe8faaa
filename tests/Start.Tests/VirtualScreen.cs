using System.Diagnostics;
using System.Drawing;
using System.Runtime.InteropServices;

namespace QVX.Tests.Start;

/// <summary>A virtual display, with the actions of a player on a window.</summary>
internal sealed partial class VirtualScreen : IDisposable
{
    private const string X11 = "libX11.so.6";
    private const int ClientMessage = 33, ZPixmap = 2;

    private static readonly nuint AllPlanes = nuint.MaxValue;

    private readonly Process _server;
    private readonly nint _display;

    public VirtualScreen()
    {
        // Xvfb chooses a free display number, as several test runs may take place at once.
        _server = Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", "1280x720x24", "-nolisten", "tcp"]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        _server.ErrorDataReceived += static (_, _) => { };
        _server.BeginErrorReadLine();
        Name = ":" + (_server.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The virtual screen could not be started."));
        _display = XOpenDisplay(Name);
        if (_display == 0) throw new InvalidOperationException($"Cannot connect to the virtual screen {Name}.");
    }

    public string Name { get; }

    /// <summary>Counts the colours in a grid across the middle of the display.</summary>
    public int CountColors()
    {
        const int step = 8, width = 640, height = 360;
        var image = XGetImage(_display, XDefaultRootWindow(_display), 320, 180, width, height, AllPlanes, ZPixmap);
        if (image == 0) return 0;
        var colors = new HashSet<nuint>();
        for (var y = 0; y < height; y += step)
            for (var x = 0; x < width; x += step) colors.Add(XGetPixel(image, x, y));
        XDestroyImage(image);
        return colors.Count;
    }

    /// <summary>The position and size of the only visible window.</summary>
    public Rectangle WindowPlace
    {
        get => Find().Place;
        set
        {
            XMoveResizeWindow(_display, Find().Window, value.X, value.Y, (uint)value.Width, (uint)value.Height);
            XFlush(_display);
        }
    }

    /// <summary>Asks all windows to close, like the button in their corner.</summary>
    public void CloseWindows()
    {
        var (protocols, delete) = (XInternAtom(_display, "WM_PROTOCOLS", 0), XInternAtom(_display, "WM_DELETE_WINDOW", 0));
        foreach (var window in List())
        {
            ClientMessageEvent message = new() { Type = ClientMessage, Window = window, MessageType = protocols, Format = 32, Data = delete };
            XSendEvent(_display, window, 0, 0, ref message);
        }
        XFlush(_display);
    }

    public void Dispose()
    {
        if (_display != 0) XCloseDisplay(_display);
        _server.Kill();
        _server.Dispose();
    }

    /// <summary>Finds the visible window. Programs also have invisible ones of one pixel.</summary>
    private (nuint Window, Rectangle Place) Find() => List().Select(window =>
    {
        XGetGeometry(_display, window, out _, out var x, out var y, out var width, out var height, out _, out _);
        return (window, new Rectangle(x, y, (int)width, (int)height));
    }).MaxBy(static found => found.Item2.Width);

    private unsafe nuint[] List()
    {
        if (XQueryTree(_display, XDefaultRootWindow(_display), out _, out _, out var windows, out var count) == 0 || windows == null) return [];
        var list = new ReadOnlySpan<nuint>(windows, (int)count).ToArray();
        XFree(windows);
        return list;
    }

    /// <summary>Has the size of the largest event.</summary>
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    private struct ClientMessageEvent
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public nuint Window, MessageType;
        public int Format;
        public nuint Data;
    }

    [LibraryImport(X11, StringMarshalling = StringMarshalling.Utf8)] private static partial nint XOpenDisplay(string name);
    [LibraryImport(X11)] private static partial int XCloseDisplay(nint display);
    [LibraryImport(X11)] private static partial nuint XDefaultRootWindow(nint display);
    [LibraryImport(X11, StringMarshalling = StringMarshalling.Utf8)] private static partial nuint XInternAtom(nint display, string name, int onlyIfExists);
    [LibraryImport(X11)] private static unsafe partial int XQueryTree(nint display, nuint window, out nuint root, out nuint parent, out nuint* children, out uint count);
    [LibraryImport(X11)] private static partial int XGetGeometry(nint display, nuint window, out nuint root, out int x, out int y, out uint width, out uint height, out uint border, out uint depth);
    [LibraryImport(X11)] private static partial int XMoveResizeWindow(nint display, nuint window, int x, int y, uint width, uint height);
    [LibraryImport(X11)] private static partial int XSendEvent(nint display, nuint window, int propagates, nint mask, ref ClientMessageEvent message);
    [LibraryImport(X11)] private static unsafe partial int XFree(void* data);
    [LibraryImport(X11)] private static partial int XFlush(nint display);
    [LibraryImport(X11)] private static partial nint XGetImage(nint display, nuint window, int x, int y, uint width, uint height, nuint planes, int format);
    [LibraryImport(X11)] private static partial nuint XGetPixel(nint image, int x, int y);
    [LibraryImport(X11)] private static partial int XDestroyImage(nint image);
}
