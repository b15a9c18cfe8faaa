/*
 * Turns window events into stored state and callbacks. Take handles a batch in order and stores a
 * changed size, focus or minimised flag before raising its handler, so handlers read the new
 * value. A quit event ends in Quit, which other code can also call directly.
 */
using System.Numerics;

namespace Vantra;

/// <summary>The state of the window, updated by its events.</summary>
internal sealed class WindowState
{
    public Vector2 Size { get; set; } = new(1920, 1080);
    public float Dpi { get; set; }
    public int FrameRateLimit { get; set; }
    public bool IsFullScreen { get; set; }
    public bool HasFocus { get; private set; } = true;
    public bool IsMinimised { get; private set; }
    public bool IsQuitting { get; private set; }

    public Action? Resized, FullScreenChanged, Quitting;
    public Action<bool>? FocusChanged, PauseChanged;
    public Action<string>? LinkOpened;

    public void Take(ReadOnlySpan<InputEvent> events)
    {
        foreach (ref readonly var e in events)
        {
            switch (e.Kind)
            {
                // A size with a zero or negative side is skipped, as is a repeat: 1920 by 1080 as
                // the first event raises nothing.
                case InputKind.Resized when e.Position.X > 0 && e.Position.Y > 0 && e.Position != Size:
                    Size = e.Position;
                    Handlers.Raise(Resized);
                    break;
                case InputKind.FocusGained or InputKind.FocusLost:
                    HasFocus = e.Kind == InputKind.FocusGained;
                    Handlers.Raise(FocusChanged, HasFocus);
                    break;
                // This also occurs when a maximised window is restored.
                case InputKind.Minimised or InputKind.Restored when IsMinimised != (e.Kind == InputKind.Minimised):
                    // Flipping is enough, since the guard admits only a change: Restored while not
                    // minimised compares false with false and is skipped.
                    IsMinimised = !IsMinimised;
                    Handlers.Raise(PauseChanged, IsMinimised);
                    break;
                case InputKind.FullScreenToggled:
                    // Take hands the opposite state to Window and does not itself write
                    // IsFullScreen.
                    Window.IsFullScreen = !IsFullScreen;
                    break;
                case InputKind.LinkOpened:
                    Handlers.Raise(LinkOpened, e.Text!);
                    break;
                case InputKind.QuitRequested:
                    Quit();
                    break;
            }
        }
    }

    public void Quit()
    {
        if (IsQuitting) return;
        // Set before raising, so a handler that calls Quit returns at once instead of recursing.
        IsQuitting = true;
        Handlers.Raise(Quitting); // an exception in one handler must not keep the others from saving
    }
}
