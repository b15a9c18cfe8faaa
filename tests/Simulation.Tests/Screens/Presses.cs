/*
 * Offers the random inputs of a player with screens as a table of weighted choices. Each is
 * wrapped by Of, which reads the numbers on the pages before and after the input, lets the page
 * settle, and collects refusals that no message explained. Most presses go through PressAnything,
 * which picks a reachable control with the help of the player's map, but mostly finishes a race or
 * waits for a rival when one of these is under way.
 */
using System.Numerics;
using QVX.Race;
using QVX.Tests;
using QVX.UI;
using Vantra;

namespace QVX.Simulation;

/// <summary>The actions of a player with screens: any input at random.</summary>
internal static class Presses
{
    /// <summary>
    /// Escape is not among them, as it has a choice of its own.
    /// </summary>
    private static readonly Key[] Keys = [Key.Up, Key.Down, Key.Left, Key.Right, Key.Return, Key.Tab, Key.Space];
    private static readonly (int, int)[] Sizes = [(1920, 1080), (1280, 720), (960, 600), (2560, 1080), (1024, 768), (800, 1280)];
    private static readonly InputKind[] WindowEvents = [InputKind.FocusLost, InputKind.FocusGained, InputKind.Minimised, InputKind.Restored];

    /// <summary>
    /// The weights add up to 111, so they can't be read as percentages.
    /// </summary>
    public static readonly Choice[] Choices =
    [
        Of("presses something", 20, PressAnything),
        Of("presses several controls", 34, static async action =>
        {
            // Makes two to four presses, as Next(3) gives 0, 1 or 2.
            for (var presses = 2 + action.Luck.Next(3); presses > 0; presses--)
            {
                await PressAnything(action);
                // Settling in between lets the next control be picked from the page to which this
                // press has led.
                await ((ScreenPlayer)action.Player).Settle();
            }
        }),
        Of("presses twice", 8, static async action =>
        {
            await PressAnything(action);
            // Follows without settling, so it may meet a page that is still changing. The control
            // is picked anew and need not be the same one.
            await PressAnything(action);
        }),
        Of("presses a key", 10, static action => LogAndRun(action, action.Pick(Keys), Hand.Press)),
        Of("goes back", 8, static _ => Hand.Press(Key.Escape)),
        Of("presses a gamepad button", 6, static action => LogAndRun(action, (PadButton)action.Luck.Next(15), Hand.Press)),
        Of("clicks anywhere", 4, static action => LogAndRun(action, PickPosition(action), Hand.Click)),
        Of("drags", 4, static action => LogAndRun(action, PickPosition(action), place => Hand.Drag(place, PickPosition(action)))),
        Of("scrolls", 4, static action => Feed(InputEvent.Wheel(new(0, action.Luck.Next(2) == 0 ? -1 : 1)))),
        Of("types", 2, static action => Feed(InputEvent.Type(action.Luck.Next(2) == 0 ? "Zoe" : "ab1"))),
        Of("resizes the window", 1, static action => LogAndRun(action, action.Pick(Sizes), static size => Feed(InputEvent.Resize(size.Item1, size.Item2)))),
        Of("changes the window's focus", 1, static action => LogAndRun(action, action.Pick(WindowEvents), static mood => Feed(new(mood)))),
        Of("drives", 6, Drive),
        Of("waits", 2, Wait),
        Of("closes the window", 1, static _ => Feed(new(InputKind.QuitRequested))),
    ];

    private static Choice Of(string name, int weight, Func<Deed, Task> input) => new(name, weight, async action =>
    {
        var player = (ScreenPlayer)action.Player;
        Numbers.Read(action);
        // Refusals and the message flag are reset before the input, or those of an earlier deed
        // would count for this one.
        player.Line.Refusals.Clear();
        player.HasReadMessage = false;
        await input(action);
        await player.Settle();
        // Checked only after settling, so that a message which appears late still explains the
        // refusals.
        if (!player.HasReadMessage) action.Unexplained.AddRange(player.Line.Refusals);
        Numbers.Read(action);
        player.Note($"and is at {Page.Name}");
        return null;
    });

    private static async Task PressAnything(Deed action)
    {
        if (((ScreenPlayer)action.Player).IsGone) return; // the previous press has closed the window
        // Only a player who waits and finishes races sees what follows.
        if (action.Luck.Next(4) > 0 && (Page.IsOpen<HUDScreen>() ? Drive(action) : Page.SeeksRival ? Wait(action) : null) is { } raceOrWait)
        {
            // The task already began in the condition above, and here it is only awaited. Such a
            // turn is neither counted as a press nor entered in the map.
            await raceOrWait;
            return;
        }
        Numbers.Read(action); // the previous press may have led to a price
        // Escape is added to the reachable controls, so there is something to pick even on a page
        // without any.
        var map = ((ScreenPlayer)action.Player).Map;
        ((string Name, int Index) Name, Func<Task> Press)[] targets =
            [.. Page.Reachable().Select(static control => (control.Name, (Func<Task>)(() => Hand.Click(control.Place)))), ((nameof(Key.Escape), 0), static () => Hand.Press(Key.Escape))];
        var closest = map.FindNewest(targets, static target => target.Name);
        // Four times out of five the choice is among those the map prefers, otherwise among all
        // targets.
        var (name, press) = action.Pick(action.Luck.Next(5) > 0 ? closest : targets);
        // Numbers.Explain lets a loss be the sum of as many prices as there were presses, up to
        // three: after two presses, 100 and 50 explain a loss of 150.
        action.Presses++;
        map.Press(name);
        // The name is only logged; the input itself is the press that was picked with it.
        await LogAndRun(action, name, _ => press());
    }

    private static Task LogAndRun<T>(Deed action, T value, Func<T, Task> input)
    {
        ((ScreenPlayer)action.Player).Note($"{Page.Name}: {value}");
        return input(value);
    }

    private static async Task Feed(InputEvent value)
    {
        Input.Feed(value);
        await Frame.Next();
    }

    /// <summary>
    /// Next leaves out its upper bound, so a window of 1920 by 1080 gives 0 to 1919 and 0 to 1079.
    /// The size is read each time and thus follows a resize.
    /// </summary>
    private static Vector2 PickPosition(Deed action) => new(action.Luck.Next((int)Window.Size.X), action.Luck.Next((int)Window.Size.Y));

    /// <summary>Waits for another page, for a random time at most.</summary>
    private static async Task Wait(Deed action)
    {
        // The limit is drawn once, from 10 to 59, and doesn't move while waiting.
        var (page, end) = (Page.Name, GameTime.UnscaledNow + 10 + action.Luck.Next(50));
        while (Page.Name == page && GameTime.UnscaledNow < end) await Frame.Next();
    }

    /// <summary>Drives to the end of the race.</summary>
    private static async Task Drive(Deed action)
    {
        // The driver's key presses are not awaited, so they don't hold up the loop that steers
        // once per frame.
        var driver = new TestDriver(static key => Hand.Press(key).Forget());
        while (!((ScreenPlayer)action.Player).IsGone && Page.IsOpen<HUDScreen>())
        {
            driver.Drive();
            await Frame.Next();
        }
        // Also reached when the window was closed during the race.
        driver.LetGo();
    }
}
