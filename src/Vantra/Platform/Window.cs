using System.Numerics;

namespace Vantra;

/// <summary>
/// The window as the game sees it. All its events come among the input of a frame, so a test raises them by feeding
/// the stream; without a display the window is 1920×1080 until such an event says otherwise.
/// </summary>
public static class Window
{
    private const string FullScreenPreference = "window.full";

    /// <summary>Pixels.</summary>
    public static Vector2 Size => State.Size;

    /// <summary>Dots an inch; 0 where the desktop does not tell.</summary>
    public static float Dpi => State.Dpi;

    /// <summary>What no notch or rounded corner covers: on a desktop the whole window.</summary>
    public static Area SafeArea => new(Vector2.Zero, Size);

    /// <summary>Most frames a second; 0 for as many as the display shows. Frames always keep in step with it.</summary>
    public static int FrameRateLimit
    {
        get => State.FrameRateLimit;
        set => State.FrameRateLimit = value;
    }

    /// <summary>Fills the screen, without a frame. The next start does the same.</summary>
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

    /// <summary>The size changed, in pixels. Who owns screen-sized targets makes them anew.</summary>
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

    /// <summary>The game goes on without focus.</summary>
    public static event Action<bool>? FocusChanged
    {
        add => State.FocusChanged += value;
        remove => State.FocusChanged -= value;
    }

    /// <summary>Minimised (true) or back again.</summary>
    public static event Action<bool>? PauseChanged
    {
        add => State.PauseChanged += value;
        remove => State.PauseChanged -= value;
    }

    /// <summary>A link that is meant for the game, clicked in another program. Anybody can make one, and it may hold secrets.</summary>
    public static event Action<string>? LinkOpened
    {
        add => State.LinkOpened += value;
        remove => State.LinkOpened -= value;
    }

    /// <summary>The last moment to save; the game ends after this frame.</summary>
    public static event Action? Quitting
    {
        add => State.Quitting += value;
        remove => State.Quitting -= value;
    }

    /// <summary>Ends the game after this frame, as closing the window does.</summary>
    public static void Quit() => State.Quit();

    /// <summary>Brings the window before those of other programs, as far as the desktop lets it.</summary>
    public static void Raise() => GameLoop.Current.Desktop.Raise();

    /// <summary>As the player has left it.</summary>
    internal static void Restore() => IsFullScreen = AppData.Preferences.GetInt(FullScreenPreference) != 0;

    private static WindowState State => GameLoop.Current.Window;
}
