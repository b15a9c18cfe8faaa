/*
 * Acts on the game's own pages as a restless user would, from one key to a whole race. Every act
 * is wrapped by Of, which reads the numbers on screen, clears what the deed before left behind,
 * acts, lets the page settle and reads again. PressAnything follows the player's Map: it tells the
 * map of a press beforehand, and Settle later records the page to which that press led.
 */
using System.Numerics;
using QVX.Race;
using QVX.Tests;
using QVX.UI;
using Vantra;

namespace QVX.Evenings;

/// <summary>What somebody does who presses anything.</summary>
internal static class Presses
{
    private static readonly Key[] Keys = [Key.Up, Key.Down, Key.Left, Key.Right, Key.Return, Key.Tab, Key.Space];
    private static readonly (int, int)[] Sizes = [(1920, 1080), (1280, 720), (960, 600), (2560, 1080), (1024, 768), (800, 1280)];
    private static readonly InputKind[] Moods = [InputKind.FocusLost, InputKind.FocusGained, InputKind.Minimised, InputKind.Restored];

    public static readonly Choice[] Choices =
    [
        Of("presses something", 20, PressAnything),
        Of("goes on and on", 34, static async deed =>
        {
            for (var presses = 2 + deed.Luck.Next(3); presses > 0; presses--)
            {
                await PressAnything(deed);
                // Each press settles before the next, so the map learns where every one of the two
                // to four led.
                await ((ScreenPlayer)deed.Player).Settle();
            }
        }),
        Of("presses twice", 8, static async deed =>
        {
            await PressAnything(deed);
            // Comes without settling, so the map forgets the first press and records only where
            // the second led.
            await PressAnything(deed);
        }),
        Of("presses a key", 10, static deed => Say(deed, deed.Pick(Keys), Hand.Press)),
        Of("goes back", 8, static _ => Hand.Press(Key.Escape)),
        Of("presses his gamepad", 6, static deed => Say(deed, (PadButton)deed.Luck.Next(15), Hand.Press)),
        Of("presses anywhere", 4, static deed => Say(deed, DrawPlace(deed), Hand.Click)),
        Of("drags", 4, static deed => Say(deed, DrawPlace(deed), place => Hand.Drag(place, DrawPlace(deed)))),
        Of("turns the wheel", 4, static deed => Feed(InputEvent.Wheel(new(0, deed.Luck.Next(2) == 0 ? -1 : 1)))),
        Of("types", 2, static deed => Feed(InputEvent.Type(deed.Luck.Next(2) == 0 ? "Zoe" : "ab1"))),
        Of("changes the window", 1, static deed => Say(deed, deed.Pick(Sizes), static size => Feed(InputEvent.Resize(size.Item1, size.Item2)))),
        Of("looks away", 1, static deed => Say(deed, deed.Pick(Moods), static mood => Feed(new(mood)))),
        Of("drives", 6, Drive),
        Of("waits", 2, Wait),
        Of("closes the window", 1, static _ => Feed(new(InputKind.QuitRequested))),
    ];

    private static Choice Of(string name, int weight, Func<Deed, Task> act) => new(name, weight, async deed =>
    {
        var player = (ScreenPlayer)deed.Player;
        Numbers.Read(deed);
        player.Line.Refusals.Clear();
        player.HasReadMessage = false;
        await act(deed);
        await player.Settle();
        // A refusal counts as explained when a message page was open at some time during the deed.
        if (!player.HasReadMessage) deed.Unexplained.AddRange(player.Line.Refusals);
        Numbers.Read(deed);
        player.Note($"and is at {Page.Name}");
        return null;
    });

    /// <summary>
    /// On a race or rival search page, three times in four he sees it through and presses nothing;
    /// on other pages he goes straight on to press.
    /// </summary>
    private static async Task PressAnything(Deed deed)
    {
        if (((ScreenPlayer)deed.Player).IsGone) return; // the press before has closed the window
        // Only who waits and arrives sees what comes of it.
        if (deed.Luck.Next(4) > 0 && (Page.IsOpen<HUDScreen>() ? Drive(deed) : Page.SeeksRival ? Wait(deed) : null) is { } patience)
        {
            await patience;
            return;
        }
        Numbers.Read(deed); // the press before may have led to a price
        var map = ((ScreenPlayer)deed.Player).Map;
        ((string Name, int Twin) Thing, Func<Task> Press)[] ways =
            [.. Page.Reachable().Select(static control => (control.Name, (Func<Task>)(() => Hand.Click(control.Place)))), ((nameof(Key.Escape), 0), static () => Hand.Press(Key.Escape))];
        // Needed even when any way may be taken, since it enters this page in the map, where
        // Arrive writes. With four ways known here, an untried twin 1 weighs 4 + 2 * 1 = 6, and
        // loses to a way whose page has distance 3.
        var newest = map.FindNewest(ways, static way => way.Thing);
        var (thing, press) = deed.Pick(deed.Luck.Next(5) > 0 ? newest : ways);
        // Numbers.Explain lets a payment be the sum of as many prices as there were presses, up to
        // three.
        deed.Presses++;
        map.Press(thing);
        await Say(deed, thing, _ => press());
    }

    /// <summary>
    /// Notes before acting, so the diary names the page he pressed on, even if the act throws.
    /// </summary>
    private static Task Say<T>(Deed deed, T what, Func<T, Task> act)
    {
        ((ScreenPlayer)deed.Player).Note($"{Page.Name}: {what}");
        return act(what);
    }

    private static async Task Feed(InputEvent what)
    {
        Input.Feed(what);
        await Frame.Next();
    }

    private static Vector2 DrawPlace(Deed deed) => new(deed.Luck.Next((int)Window.Size.X), deed.Luck.Next((int)Window.Size.Y));

    /// <summary>For another page, as long as he likes.</summary>
    private static async Task Wait(Deed deed)
    {
        // Gives up after 10 to 59 unscaled seconds if the page has not changed.
        var (page, end) = (Page.Name, GameTime.UnscaledNow + 10 + deed.Luck.Next(50));
        while (Page.Name == page && GameTime.UnscaledNow < end) await Frame.Next();
    }

    /// <summary>To the end of the race, as well as he can.</summary>
    private static async Task Drive(Deed deed)
    {
        var driver = new TestDriver(static key => Hand.Press(key).Forget());
        // Without a race on screen this ends at once, so the deed does nothing.
        while (!((ScreenPlayer)deed.Player).IsGone && Page.IsOpen<HUDScreen>())
        {
            driver.Drive();
            await Frame.Next();
        }
        driver.LetGo();
    }
}
