using System.Numerics;

namespace Vantra;

public enum InputKind
{
    PointerMove, PointerDown, PointerUp, PointerLeave, Wheel,
    KeyDown, KeyUp,

    /// <summary>Finished characters, also several at once.</summary>
    Text,

    /// <summary>The unfinished text of an input method, to be shown at the caret; empty when it ends.</summary>
    Composition,

    Touch,

    PadConnected, PadDisconnected, PadDown, PadUp, PadAxis,
    Resized, FocusGained, FocusLost, Minimised, Restored, QuitRequested,

    /// <summary>The keys that desktops have for it: the window fills the screen, or no longer.</summary>
    FullScreenToggled,

    /// <summary>The desktop has a link for the game, which is in the text.</summary>
    LinkOpened,
}

/// <summary>
/// By their place, as most gamepads have them. On those that print A at the right and B below, South and East are meant by these
/// letters: who plays there confirms with A.
/// </summary>
public enum PadButton
{
    South, East, West, North, Back, Guide, Start, LeftStick, RightStick, LeftShoulder, RightShoulder,
    Up, Down, Left, Right,
}

/// <summary>Whose names the buttons of a gamepad bear.</summary>
public enum PadMake { Xbox, PlayStation, Nintendo }

public enum PadAxis { LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger }

/// <summary>
/// Something that the player or the desktop did. All of it comes as one stream in the order in which it happened,
/// and a test feeds the same stream: <c>Input.Feed(InputEvent.Down(new(100, 50)))</c>.
/// </summary>
public readonly record struct InputEvent(InputKind Kind)
{
    /// <summary>Pointer: pixels from the lower left of the window. Wheel: notches, up and right positive. Resized: size in pixels.</summary>
    public Vector2 Position { get; init; }

    /// <summary>Pointer: 0 left, 1 right, 2 middle.</summary>
    public int Button { get; init; }

    public Key Key { get; init; }
    public KeyModifiers Modifiers { get; init; }

    /// <summary>A key that is held down repeats; only its first event is a press.</summary>
    public bool IsRepeat { get; init; }

    /// <summary>Text and composition; the name of a connected pad; an opened link.</summary>
    public string? Text { get; init; }

    public Touch Touch { get; init; }

    /// <summary>Which pad, from 0.</summary>
    public int Pad { get; init; }
    public PadButton PadButton { get; init; }

    /// <summary>Of a pad that is connected.</summary>
    public PadMake PadMake { get; init; }
    public PadAxis PadAxis { get; init; }

    /// <summary>Of an axis: -1 to 1, up and right positive; triggers 0 to 1.</summary>
    public float Value { get; init; }

    /// <summary>The key or button that leads back.</summary>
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
