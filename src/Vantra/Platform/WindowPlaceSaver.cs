using SDL;
using static SDL.SDL3;

namespace Vantra;

/// <summary>Stores the place of the window for the next start. <see cref="Window"/> stores whether it fills the screen.</summary>
internal sealed unsafe class WindowPlaceSaver(NativeWindow window)
{
    private const string Preference = "window.place";
    private const SDL_WindowFlags Kinds = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED;

    /// <summary>Some desktops report the new size of a window that covers the screen before they report that it does.</summary>
    private const double SecondsUntilSettled = .5;

    /// <summary>
    /// Assumed height of the title bar. Wayland reports neither that nor the position; a later start under X11 would otherwise
    /// put the title bar above the screen.
    /// </summary>
    private const int UsualTitle = 30;

    private (Area Inside, SDL_WindowFlags Kind) _seen;
    private double _seconds;

    public static WindowPlace? Left
    {
        get => WindowPlace.Read(AppData.Preferences.GetText(Preference));
        private set => AppData.Preferences.Set(Preference, value.ToString()!);
    }

    /// <summary>Called once a frame.</summary>
    public void Update(double seconds)
    {
        var now = (Inside(), Kind());
        if (now != _seen) (_seen, _seconds) = (now, 0);
        else if (_seconds < SecondsUntilSettled && (_seconds += seconds) >= SecondsUntilSettled) Save();
    }

    public void Save()
    {
        var (kind, inside) = (Kind(), Inside());
        if (kind == 0)
        {
            int title;
            if (!SDL_GetWindowBordersSize(window.Handle, &title, null, null, null)) title = UsualTitle;
            Left = new(inside, title);
        }
        else if (!kind.HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED) && Left is { } left)
        {
            if (!left.Inside.Overlaps(inside)) left = left.MoveTo(inside); // it covers a different screen than before
            Left = kind.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) ? left : left with { IsLargest = true };
        }
    }

    private SDL_WindowFlags Kind() => SDL_GetWindowFlags(window.Handle) & Kinds;

    private Area Inside()
    {
        int x, y, width, height;
        SDL_GetWindowPosition(window.Handle, &x, &y);
        SDL_GetWindowSize(window.Handle, &width, &height);
        return new(x, y, width, height);
    }
}
