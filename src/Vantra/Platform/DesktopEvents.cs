/*
 * Drains SDL's event queue and turns each event the engine understands into one InputEvent for its
 * input, dropping the rest. Pump is the entry point: it polls until the queue is empty and sends
 * each event through Translate, which hands gamepad events to helpers of their own. Those helpers
 * share the list of connected pads, where a pad's position is the number the game sees, and the
 * make noted for each pad when it was connected. The window supplies the pixel density and height
 * that pointer positions need.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Vantra;

/// <summary>Translates the desktop's events into those of the engine.</summary>
internal sealed unsafe class DesktopEvents(NativeWindow window) : IDisposable
{
    /// <summary>
    /// The order matters: an id's index is the pad number in events. Removing an entry moves later
    /// pads down, so after pad 0 of three leaves, pads 1 and 2 report as 0 and 1.
    /// </summary>
    private readonly List<SDL_JoystickID> _pads = [];
    /// <summary>
    /// Filled by Connect and read for each button, so that the label is queried once per
    /// connection.
    /// </summary>
    private readonly Dictionary<SDL_JoystickID, PadMake> _makes = [];

    /// <summary>Passes all events since the last call to the game's input.</summary>
    public void Pump()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            if (Translate(e) is { } input) Input.Feed(input);
            // Translate has no case for this event and returns null, so the redraw has to be
            // requested here.
            if (e.Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED) Graphics.RequestRedraw(); // another window covered this one and erased its picture
        }
    }

    public void Dispose()
    {
        // Disconnect takes a pad off the list when it closes it, so none is closed a second time
        // here.
        foreach (var pad in _pads) SDL_CloseGamepad(SDL_GetGamepadFromID(pad));
    }

    /// <summary>
    /// The first matching arm wins, so the full-screen keys must stay above the general key-down
    /// arm. Their repeats give null there, so a held F11 toggles once.
    /// </summary>
    private InputEvent? Translate(in SDL_Event e) => e.Type switch
    {
        SDL_EventType.SDL_EVENT_MOUSE_MOTION => InputEvent.Move(ToPixels(e.motion.x, e.motion.y)),
        SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN => InputEvent.Down(ToPixels(e.button.x, e.button.y), Button(e.button.button)),
        SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP => InputEvent.Up(ToPixels(e.button.x, e.button.y), Button(e.button.button)),
        SDL_EventType.SDL_EVENT_MOUSE_WHEEL => InputEvent.Wheel(new(e.wheel.x, e.wheel.y)),
        SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE => new(InputKind.PointerLeave),

        SDL_EventType.SDL_EVENT_KEY_DOWN when IsForFullScreen(e.key) => e.key.repeat ? null : new(InputKind.FullScreenToggled),
        SDL_EventType.SDL_EVENT_KEY_DOWN => InputEvent.Press(Keys.From(e.key.key), Keys.From(e.key.mod)) with { IsRepeat = e.key.repeat },
        SDL_EventType.SDL_EVENT_KEY_UP => InputEvent.Release(Keys.From(e.key.key), Keys.From(e.key.mod)),
        SDL_EventType.SDL_EVENT_TEXT_INPUT => InputEvent.Type(e.text.GetText() ?? ""),
        SDL_EventType.SDL_EVENT_TEXT_EDITING => new(InputKind.Composition) { Text = e.edit.GetText() ?? "" },

        SDL_EventType.SDL_EVENT_GAMEPAD_ADDED => Connect(e.gdevice.which),
        SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED => Disconnect(e.gdevice.which),
        SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN => PadButton(InputKind.PadDown, e.gbutton),
        SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP => PadButton(InputKind.PadUp, e.gbutton),
        SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION => PadAxis(e.gaxis),

        SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED => InputEvent.Resize(e.window.data1, e.window.data2),
        SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED => new(InputKind.FocusGained),
        SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST => new(InputKind.FocusLost),
        SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED => new(InputKind.Minimised),
        SDL_EventType.SDL_EVENT_WINDOW_RESTORED => new(InputKind.Restored),
        // macOS passes links to the running program in the same way as files.
        SDL_EventType.SDL_EVENT_DROP_FILE when OperatingSystem.IsMacOS() && e.drop.GetData() is { } link => new(InputKind.LinkOpened) { Text = link },
        SDL_EventType.SDL_EVENT_QUIT => new(InputKind.QuitRequested),
        _ => null,
    };

    /// <summary>Converts the desktop's points from the upper left into the game's pixels from the lower left.</summary>
    private Vector2 ToPixels(float x, float y)
    {
        // With density 2 and a height of 1200 pixels, the point (100, 50) becomes (200, 1100).
        var density = window.PixelDensity;
        return new(x * density, window.PixelSize.Height - y * density);
    }

    /// <summary>
    /// SDL counts left 1, middle 2, right 3; the result is left 0, right 1, middle 2. Further
    /// buttons move down by one, so 4 becomes 3.
    /// </summary>
    private static int Button(byte button) => button switch { 1 => 0, 3 => 1, 2 => 2, _ => button - 1 };

    /// <summary>
    /// F11 alone is enough; Return counts only with an Alt key, left or right.
    /// </summary>
    private static bool IsForFullScreen(in SDL_KeyboardEvent e) =>
        e.key == SDL_Keycode.SDLK_F11 || e.key == SDL_Keycode.SDLK_RETURN && (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;

    private InputEvent Connect(SDL_JoystickID id)
    {
        var pad = SDL_OpenGamepad(id);
        _pads.Add(id);
        // The label on the lowest face button tells the make; any other label, or an unknown one,
        // counts as Xbox.
        var make = _makes[id] = SDL_GetGamepadButtonLabel(pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH) switch
        {
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CROSS => PadMake.PlayStation,
            SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_B => PadMake.Nintendo,
            _ => PadMake.Xbox,
        };
        return new(InputKind.PadConnected) { Pad = _pads.Count - 1, Text = SDL_GetGamepadName(pad) ?? "", PadMake = make };
    }

    private InputEvent? Disconnect(SDL_JoystickID id)
    {
        // Looked up before the removal, so that the event carries the number the game knew the pad
        // by.
        var index = _pads.IndexOf(id);
        if (index < 0) return null;
        SDL_CloseGamepad(SDL_GetGamepadFromID(id));
        _pads.RemoveAt(index);
        return new(InputKind.PadDisconnected) { Pad = index };
    }

    /// <summary>
    /// Buttons past the directional pad are dropped. The cast relies on PadButton having SDL's
    /// numbers for the others.
    /// </summary>
    private InputEvent? PadButton(InputKind kind, in SDL_GamepadButtonEvent e) =>
        e.Button is >= 0 and <= SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT
            ? new InputEvent(kind) { Pad = _pads.IndexOf(e.which), PadButton = MapButton((PadButton)e.Button, _makes.GetValueOrDefault(e.which)) }
            : null;

    /// <summary>Swaps two buttons where A is at the right, so that it still confirms.</summary>
    private static PadButton MapButton(PadButton place, PadMake make) => (make, place) switch
    {
        (PadMake.Nintendo, Vantra.PadButton.South) => Vantra.PadButton.East,
        (PadMake.Nintendo, Vantra.PadButton.East) => Vantra.PadButton.South,
        _ => place,
    };

    /// <summary>Sticks report down as positive; up is positive here.</summary>
    private InputEvent? PadAxis(in SDL_GamepadAxisEvent e)
    {
        var isUpright = e.Axis is SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY or SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY;
        // SDL's axis values run from -32768 to 32767, so the lowest would fall just below -1
        // without the clamp. A stick pushed fully up gives -1 here and is reported as 1.
        var value = Math.Clamp(e.value / 32767f, -1, 1);
        return new(InputKind.PadAxis)
        {
            Pad = _pads.IndexOf(e.which), PadAxis = (PadAxis)e.Axis, Value = isUpright ? -value : value,
        };
    }
}
