using System.Numerics;

namespace Vantra;

/// <summary>
/// The window as the game sees it. Its events come with the input of a frame, so tests raise them by feeding input; without a
/// display the window is 1920×1080 until such an event changes it.
/// </summary>
public static class Window
{
    private const string FullScreenPreference = "window.full";

    /// <summary>The size in pixels.</summary>
    public static Vector2 Size => State.Size;

    /// <summary>Dots per inch; 0 where the desktop does not report them.</summary>
    public static float Dpi => State.Dpi;

    /// <summary>The area that no notch or rounded corner covers: on a desktop, the whole window.</summary>
    public static Area SafeArea => new(Vector2.Zero, Size);

    /// <summary>Maximum number of frames per second; 0 for the refresh rate of the display, with which frames are always in step.</summary>
    public static int FrameRateLimit
    {
        get => State.FrameRateLimit;
        set => State.FrameRateLimit = value;
    }

    /// <summary>Whether the window fills the screen, without a border. The next start restores it.</summary>
    public static bool IsFullScreen
    {
        get => State.IsFullScreen;
        set
        {
            if (value == State.IsFullScreen) return;
            State.IsFullScreen = GameLoop.Current.Desktop.IsFullScreen = value;
            AppData.Preferences.Set(FullScreenPreference, value ? 1 : 0);
            Handlers.Raise(State.FullScreenChanged);
        }
    }

    public static bool HasFocus => State.HasFocus;

    /// <summary>Raised when the size in pixels has changed. Owners of screen-sized targets must create them again.</summary>
    public static event Action? Resized
    {
        add => State.Resized += value;
        remove => State.Resized -= value;
    }

    public static event Action? FullScreenChanged
    {
        add => State.FullScreenChanged += value;
        remove => State.FullScreenChanged -= value;
    }

    /// <summary>Raised when the window gains or loses the focus. The game continues without it.</summary>
    public static event Action<bool>? FocusChanged
    {
        add => State.FocusChanged += value;
        remove => State.FocusChanged -= value;
    }

    /// <summary>Raised when the window is minimised (true) or restored (false).</summary>
    public static event Action<bool>? PauseChanged
    {
        add => State.PauseChanged += value;
        remove => State.PauseChanged -= value;
    }

    /// <summary>
    /// Raised when a link to the game was clicked in another program. Any website can contain one, so do not
    /// trust it; it may also hold secrets.
    /// </summary>
    public static event Action<string>? LinkOpened
    {
        add => State.LinkOpened += value;
        remove => State.LinkOpened -= value;
    }

    /// <summary>Raised as the last opportunity to save; the game ends after this frame.</summary>
    public static event Action? Quitting
    {
        add => State.Quitting += value;
        remove => State.Quitting -= value;
    }

    /// <summary>Ends the game after this frame, as closing the window does.</summary>
    public static void Quit() => State.Quit();

    /// <summary>Brings the window to the front, as far as the desktop allows it.</summary>
    public static void Raise() => GameLoop.Current.Desktop.Raise();

    /// <summary>Restores full screen as the player left it.</summary>
    internal static void Restore() => IsFullScreen = AppData.Preferences.GetInt(FullScreenPreference) != 0;

    private static WindowState State => GameLoop.Current.Window;
}
