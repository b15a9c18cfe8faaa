using System.Numerics;

namespace Vantra;

public enum InputKind
{
    PointerMove, PointerDown, PointerUp, PointerLeave, Wheel,
    KeyDown, KeyUp,

    /// <summary>Typed characters, possibly several at once.</summary>
    Text,

    /// <summary>The unfinished text of an input method, to be shown at the caret; empty when it ends.</summary>
    Composition,

    Touch,

    PadConnected, PadDisconnected, PadDown, PadUp, PadAxis,
    Resized, FocusGained, FocusLost, Minimised, Restored, QuitRequested,

    /// <summary>The player pressed the desktop's keys for switching full screen on or off.</summary>
    FullScreenToggled,

    /// <summary>The desktop passed a link to the game, which is in <see cref="InputEvent.Text"/>.</summary>
    LinkOpened,
}

/// <summary>
/// Named by their position on most gamepads. Gamepads that have A at the right and B below swap the two: there, South and East
/// stand for these letters, so that A always confirms.
/// </summary>
public enum PadButton
{
    South, East, West, North, Back, Guide, Start, LeftStick, RightStick, LeftShoulder, RightShoulder,
    Up, Down, Left, Right,
}

/// <summary>Decides by which names the buttons of a gamepad are shown.</summary>
public enum PadMake { Xbox, PlayStation, Nintendo }

public enum PadAxis { LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger }

/// <summary>
/// An action of the player or the desktop. All events come in one stream, in the order in which they happened, and tests feed
/// the same stream: <c>Input.Feed(InputEvent.Down(new(100, 50)))</c>.
/// </summary>
public readonly record struct InputEvent(InputKind Kind)
{
    /// <summary>Pointer: pixels from the lower left of the window. Wheel: notches, up and right positive. Resized: size in pixels.</summary>
    public Vector2 Position { get; init; }

    /// <summary>Pointer: 0 left, 1 right, 2 middle.</summary>
    public int Button { get; init; }

    public Key Key { get; init; }
    public KeyModifiers Modifiers { get; init; }

    /// <summary>Whether the event repeats a key that is held down. Only the first event of a key is a press.</summary>
    public bool IsRepeat { get; init; }

    /// <summary>Text and composition; the name of a connected pad; an opened link.</summary>
    public string? Text { get; init; }

    public Touch Touch { get; init; }

    /// <summary>Index of the gamepad, from 0.</summary>
    public int Pad { get; init; }
    public PadButton PadButton { get; init; }

    /// <summary>The make of a gamepad that was connected.</summary>
    public PadMake PadMake { get; init; }
    public PadAxis PadAxis { get; init; }

    /// <summary>Of an axis: -1 to 1, up and right positive; triggers 0 to 1.</summary>
    public float Value { get; init; }

    /// <summary>Whether this is the key or button for going back.</summary>
    public bool IsBack =>
        Kind == InputKind.KeyDown && Key == Key.Escape || Kind == InputKind.PadDown && PadButton == PadButton.East;

    public static InputEvent Move(Vector2 position) => new(InputKind.PointerMove) { Position = position };
    public static InputEvent Down(Vector2 position, int button = 0) =>
        new(InputKind.PointerDown) { Position = position, Button = button };
    public static InputEvent Up(Vector2 position, int button = 0) =>
        new(InputKind.PointerUp) { Position = position, Button = button };
    public static InputEvent Wheel(Vector2 notches) => new(InputKind.Wheel) { Position = notches };
    public static InputEvent Press(Key key, KeyModifiers modifiers = 0) =>
        new(InputKind.KeyDown) { Key = key, Modifiers = modifiers };
    public static InputEvent Release(Key key, KeyModifiers modifiers = 0) =>
        new(InputKind.KeyUp) { Key = key, Modifiers = modifiers };
    public static InputEvent Type(string text) => new(InputKind.Text) { Text = text };
    public static InputEvent Resize(int width, int height) => new(InputKind.Resized) { Position = new(width, height) };
}
