using System.Numerics;

namespace Vantra;

/// <summary>The window as the game sees it; without a display it has the size that the test gave it.</summary>
public static class Window
{
    /// <summary>Pixels.</summary>
    public static Vector2 Size => State.Size;
    public static float Aspect => Size.X / Size.Y;

    /// <summary>Dots an inch; 0 where the desktop does not tell.</summary>
    public static float Dpi => State.Dpi;

    /// <summary>What no notch or rounded corner covers: on a desktop the whole window.</summary>
    public static Area SafeArea => new(Vector2.Zero, Size);

    /// <summary>The size changed, in pixels. Who owns screen-sized targets makes them anew.</summary>
    public static event Action? Resized
    {
        add => State.Resized += value;
        remove => State.Resized -= value;
    }

    private static WindowState State => GameLoop.Current.Window;
}
