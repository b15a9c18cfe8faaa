using System.Numerics;

namespace Vantra;

/// <summary>The player's input, as events and as the state in this frame.</summary>
public static class Input
{
    /// <summary>All events of this frame in their order.</summary>
    public static ReadOnlySpan<InputEvent> Events => State.Events;

    /// <summary>Adds an event to the next frame, as the window does.</summary>
    public static void Feed(InputEvent value) => State.Feed(value);

    /// <summary>Pixels from the lower left of the window.</summary>
    public static Vector2 PointerPosition => State.PointerPosition;

    /// <summary>How far the pointer moved in this frame.</summary>
    public static Vector2 PointerDelta => State.PointerDelta;

    /// <summary>Notches of this frame; y is the usual wheel, up positive.</summary>
    public static Vector2 Wheel => State.Wheel;

    public static bool IsHeld(Key key) => State.Keys.IsHeld((int)key);
    public static bool WentDown(Key key) => State.Keys.WentDown((int)key);
    public static bool WentUp(Key key) => State.Keys.WentUp((int)key);

    /// <summary>Whether a key was pressed in this frame; pointer buttons do not count.</summary>
    public static bool AnyKeyWentDown => State.Keys.AnyWentDown;

    /// <summary>Whether the player pressed anything in this frame: a key, a gamepad button, the main pointer button or the touch screen.</summary>
    public static bool AnyWentDown => AnyKeyWentDown || State.Pads.Buttons.AnyWentDown || PointerWentDown() || Touches.Count > 0;

    /// <summary>
    /// Whether the last press repeated the one before it, with the same key or button, in the same place and within a second: a double click,
    /// or a player who thinks that the first press had no effect.
    /// </summary>
    public static bool IsSecondPress => State.IsSecondPress;

    /// <summary>Whether Escape or the gamepad's back button, which is beside the main one, was pressed in this frame.</summary>
    public static bool BackWentDown => WentDown(Key.Escape) || WentDown(PadButton.East);

    /// <summary>Hides keys and gamepad buttons from all other code in this frame, because a text field uses them.</summary>
    internal static void MuteKeys()
    {
        State.Keys.Mute();
        State.Pads.Buttons.Mute();
    }

    /// <param name="button">0 left, 1 right, 2 middle.</param>
    public static bool IsPointerHeld(int button = 0) => State.Buttons.IsHeld(button);
    public static bool PointerWentDown(int button = 0) => State.Buttons.WentDown(button);
    public static bool PointerWentUp(int button = 0) => State.Buttons.WentUp(button);

    /// <summary>Fingers on a touch screen. A desktop reports them as the pointer, so there are normally none.</summary>
    public static IReadOnlyList<Touch> Touches => State.Touches;

    /// <summary>Names of the connected gamepads, in the order of their connection.</summary>
    public static IReadOnlyList<string> PadNames => State.Pads.Names;

    /// <summary>The gamepad in use; null while the player uses keys or mouse. Hints that name keys then name its buttons instead.</summary>
    public static PadMake? PadInUse => State.UsesPad ? State.PadMake : null;

    /// <summary>The make of the gamepad that was used last, or of the first one before any was used.</summary>
    public static PadMake PadMake => State.PadMake;

    /// <summary>Whether the gamepad in use was disconnected in this frame: unplugged, or its battery is empty.</summary>
    public static bool LostPad => State.LostPad;

    public static bool IsHeld(PadButton button) => State.Pads.Buttons.IsHeld((int)button);
    public static bool WentDown(PadButton button) => State.Pads.Buttons.WentDown((int)button);
    public static bool WentUp(PadButton button) => State.Pads.Buttons.WentUp((int)button);

    /// <summary>
    /// Returns the current value of a named axis; 0 for an unknown name. <see cref="SmoothAxis"/> follows it within a third of
    /// a second of game time and stops when that does, so menus use this one.
    /// </summary>
    public static float Axis(string name) => State.Axes.Raw(name);
    public static float SmoothAxis(string name) => State.Axes.Smooth(name);

    private static InputState State => GameLoop.Current.Input;
}
