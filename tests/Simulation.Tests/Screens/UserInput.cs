/*
 * Feeds input events to the game and awaits frames between them, so that a press and its release
 * never fall into the same frame. Callers await each gesture before the next; otherwise their
 * events would interleave.
 */
using System.Numerics;
using Vantra;
using Vantra.Ui;

namespace QVX.Simulation;

/// <summary>Input by pointer, keys and gamepad, spread over frames as on a real device.</summary>
internal static class UserInput
{
    public static async Task Press(Key key)
    {
        Input.Feed(InputEvent.Press(key));
        await Frame.Next();
        Input.Feed(InputEvent.Release(key));
        await Frame.Next();
    }

    public static async Task Press(PadButton button)
    {
        Input.Feed(new(InputKind.PadDown) { PadButton = button });
        await Frame.Next();
        Input.Feed(new(InputKind.PadUp) { PadButton = button });
        await Frame.Next();
    }

    public static async Task Click(Vector2 place)
    {
        Input.Feed(InputEvent.Move(place));
        Input.Feed(InputEvent.Down(place));
        await Frame.Next();
        Input.Feed(InputEvent.Up(place));
        await Frame.Next();
    }

    public static async Task Drag(Vector2 from, Vector2 to)
    {
        const int steps = 4;
        Input.Feed(InputEvent.Move(from));
        Input.Feed(InputEvent.Down(from));
        for (var step = 1; step <= steps; step++)
        {
            await Frame.Next();
            // Moves to 25, 50, 75 and 100 % of the way, one frame apart. Without the cast, integer
            // division would give 0 until the last step.
            Input.Feed(InputEvent.Move(Vector2.Lerp(from, to, step / (float)steps)));
        }
        Input.Feed(InputEvent.Up(to));
        await Wait.RealSeconds(3); // a list keeps scrolling
    }

    /// <summary>Enters an age on the page that asks for it.</summary>
    public static async Task SayAge()
    {
        // Types 30, then presses Down and Return; at two frames a key, this takes eight frames.
        foreach (var key in (Key[])[Key.Digit3, Key.Digit0, Key.Down, Key.Return]) await Press(key);
    }
}
