using System.Numerics;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.Tests;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Simulation;

/// <summary>The actions of a player with screens: any input at random.</summary>
internal static class ScreenActions
{
    private static readonly Key[] Keys = [Key.Up, Key.Down, Key.Left, Key.Right, Key.Return, Key.Tab, Key.Space];
    private static readonly (int, int)[] Sizes = [(1920, 1080), (1280, 720), (960, 600), (2560, 1080), (1024, 768), (800, 1280)];

    /// <summary>How many frames an impatient player waits for an effect: up to half a second.</summary>
    private static readonly int[] Pauses = [0, 4, 15, 15];

    private static readonly InputKind[] WindowEvents = [InputKind.FocusLost, InputKind.FocusGained, InputKind.Minimised, InputKind.Restored];

    public static readonly ActionType[] Actions =
    [
        Of("presses something", 20, PressAndExpectEffect),
        Of("presses several controls", 30, static async action =>
        {
            for (var presses = 2 + action.Random.Next(3); presses > 0; presses--)
            {
                await PressAnything(action);
                await ((ScreenPlayer)action.Player).WaitForPage();
            }
        }),
        Of("is impatient", 30, PressImpatiently),
        Of("double-clicks", 10, DoubleClick),
        Of("presses a key", 10, static action => LogAndRun(action, action.Pick(Keys), UserInput.Press)),
        Of("goes back", 8, static _ => UserInput.Press(Key.Escape)),
        Of("presses a gamepad button", 6, static action => LogAndRun(action, (PadButton)action.Random.Next(15), UserInput.Press)),
        Of("clicks anywhere", 4, static action => LogAndRun(action, PickPosition(action), UserInput.Click)),
        Of("drags", 4, static action => LogAndRun(action, PickPosition(action), place => UserInput.Drag(place, PickPosition(action)))),
        Of("scrolls", 4, static action => Feed(InputEvent.Wheel(new(0, action.Random.Next(2) == 0 ? -1 : 1)))),
        Of("types", 2, static action => Feed(InputEvent.Type(action.Random.Next(2) == 0 ? "Zoe" : "ab1"))),
        Of("resizes the window", 1, static action => LogAndRun(action, action.Pick(Sizes), static size => Feed(InputEvent.Resize(size.Item1, size.Item2)))),
        Of("changes the window's focus", 1, static action => LogAndRun(action, action.Pick(WindowEvents), static mood => Feed(new(mood)))),
        Of("drives", 6, Drive),
        Of("looks for a duel", 6, Duel),
        Of("visits the club", 3, VisitClub),
        Of("waits", 2, Wait),
        Of("closes the window", 1, static _ => Feed(new(InputKind.QuitRequested))),
    ];

    private static ActionType Of(string name, int weight, Func<PlayerAction, Task> input) => new(name, weight, async action =>
    {
        var player = (ScreenPlayer)action.Player;
        PageNumbers.Read(action);
        player.Line.Refusals.Clear();
        player.HasReadMessage = false;
        await input(action);
        await player.WaitForPage();
        if (Page.IsOpen<HUDScreen>()) player.Line.Refusals.RemoveAll(static refusal => refusal.StartsWith(nameof(StopMatchMakingCall), StringComparison.Ordinal)); // the race itself tells that it was too late to leave
        if (!player.HasReadMessage && !InfoPopup.Screen.IsActive) action.UnexplainedRefusals.AddRange(player.Line.Refusals);
        PageNumbers.Read(action);
        player.Log($"and is at {Page.Name}");
        return null;
    });

    /// <returns>The button that was pressed; null for anything that may have no effect, such as a button that is already chosen.</returns>
    private static async Task<Button?> PressAnything(PlayerAction action)
    {
        if (((ScreenPlayer)action.Player).IsClosed) return null; // the previous press has closed the window
        // Only a player who waits and finishes races sees what follows.
        if (action.Random.Next(4) > 0 && (Page.IsOpen<HUDScreen>() ? Drive(action) : Page.SeeksRival ? Wait(action) : null) is { } raceOrWait)
        {
            await raceOrWait;
            return null;
        }
        var map = ((ScreenPlayer)action.Player).NavigationMap;
        ((string Name, int Index) Name, Func<Task> Press, Button? Button)[] targets =
        [
            .. Page.Reachable().Select(static control => (control.Name, (Func<Task>)(() => UserInput.Click(control.Place)), control.Control is Button { IsChosen: false } button ? button : null)),
            ((nameof(Key.Escape), 0), static () => UserInput.Press(Key.Escape), null),
        ];
        var closest = map.FindClosestToUntried(targets, static target => target.Name);
        var near = Array.FindAll(targets, target => map.Stays(target.Name));
        var (name, press, pressed) = action.Pick(action.Random.Next(5) switch { 0 => targets, 1 or 2 => closest, _ => near is [] ? targets : near });
        action.Presses.Add((name, press));
        map.Press(name);
        await LogAndRun(action, name, _ => press());
        return pressed;
    }

    private static async Task PressAndExpectEffect(PlayerAction action)
    {
        var player = (ScreenPlayer)action.Player;
        var before = (player.CountEffects(), Page.TypedText);
        var button = await PressAnything(action);
        await player.WaitForPage();
        // Rows of a list may be buttons only for the focus, a press on a dialogue may only complete its line, and one to buy may come too early.
        // The card of a club also leads to the tab that is open. For a moment after midnight, the missions are still those of the day before.
        var looksUsable = button is { IsChosen: false, RestsAtFirst: false } && button.Role.Hover != button.Role.Normal && !Page.IsOpen<DialogPopup>()
            && !action.Presses[^1].Name.ToString()!.StartsWith("(club/", StringComparison.Ordinal) && !(Page.IsOpen<MissionsScreen>() && Services.GetTime().TimeOfDay.TotalSeconds < 3);
        if (looksUsable && !player.IsClosed && (player.CountEffects(), Page.TypedText) == before) action.DeadButton = $"{player} has pressed {action.Presses[^1].Name} on {Page.Name}";
    }

    /// <summary>Presses a few controls, and the same ones again before they have had an effect, as players do on a slow connection.</summary>
    private static async Task PressImpatiently(PlayerAction action)
    {
        var (line, random) = (action.Player.Line, action.Random);
        var delay = TimeSpan.FromSeconds(random.Next(8));
        if (random.Next(2) == 0) line.HoldCalls(delay);
        else line.HoldAnswers(delay);
        for (var presses = 1 + random.Next(3); presses > 0; presses--)
        {
            await PressAnything(action);
            await WaitBriefly();
        }
        foreach (var (name, press) in action.Presses)
        {
            await (random.Next(8) switch
            {
                0 => LogAndRun(action, Key.Escape, UserInput.Press),
                1 => LogAndRun(action, Key.Return, UserInput.Press),
                2 => LogAndRun(action, PadButton.South, UserInput.Press),
                _ => LogAndRun(action, $"{name} again", _ => press()),
            });
            await WaitBriefly();
        }

        async Task WaitBriefly()
        {
            for (var frames = action.Pick(Pauses); frames > 0; frames--) await Frame.Next();
        }
    }

    /// <summary>Double-clicks, mostly in the shop. The second click was meant for what was there before.</summary>
    private static async Task DoubleClick(PlayerAction action)
    {
        var (player, random) = ((ScreenPlayer)action.Player, action.Random);
        if (random.Next(3) > 0 && await TryGoHome(action))
        {
            await ShopScreen.Open();
            await player.WaitForPage();
        }
        for (var times = 0; times < 3 && !player.IsClosed; times++)
        {
            var buttons = Page.Reachable().FindAll(static control => control.Control is Button);
            var prices = buttons.FindAll(static control => control.Control is Button { EndText.Length: > 0 });
            if (buttons is []) return;
            var (name, _, place) = action.Pick(prices is [] ? buttons : prices);
            action.Presses.Add((name, () => UserInput.Click(place)));
            var (page, isPopup) = (Page.Name, Screens.CurrentScreen is { Options.OpenAsPopup: true });
            await LogAndRun(action, name, _ =>
            {
                player.Line.NotePress(purchases: 1);
                return UserInput.Click(place);
            });
            for (var frames = random.Next(10); frames > 0; frames--) await Frame.Next();
            player.Log($"{Page.Name}: the second click");
            // Only popups sell something at the first click, and then close. On the same page, that click may have been ignored because the
            // button had just appeared.
            if (Page.Name != page && !isPopup) player.Line.NotePress(purchases: 0);
            await UserInput.Click(place);
            await player.WaitForPage();
        }
    }

    private static Task LogAndRun<T>(PlayerAction action, T value, Func<T, Task> input)
    {
        PageNumbers.Read(action); // the previous press may have led to a price
        ((ScreenPlayer)action.Player).Log($"{Page.Name}: {value}");
        action.Player.Line.NotePress();
        return input(value);
    }

    private static async Task Feed(InputEvent value)
    {
        Input.Feed(value);
        await Frame.Next();
    }

    private static Vector2 PickPosition(PlayerAction action) => new(action.Random.Next((int)Window.Size.X), action.Random.Next((int)Window.Size.Y));

    /// <summary>Waits for another page, for a random time at most.</summary>
    private static async Task Wait(PlayerAction action)
    {
        var (page, end) = (Page.Name, GameTime.UnscaledNow + 10 + action.Random.Next(50));
        while (Page.Name == page && GameTime.UnscaledNow < end) await Frame.Next();
    }

    private static async Task<bool> TryGoHome(PlayerAction action)
    {
        var player = (ScreenPlayer)action.Player;
        for (var presses = 0; presses < 6 && !player.IsClosed && !Page.IsOpen<MainScreen>(); presses++)
        {
            await LogAndRun(action, Key.Escape, UserInput.Press);
            await player.WaitForPage();
        }
        return Page.IsOpen<MainScreen>();
    }

    /// <summary>Goes to the club's members, whose menus are too far away for random presses.</summary>
    private static async Task VisitClub(PlayerAction action)
    {
        if (!await TryGoHome(action)) return;
        foreach (var name in (string[])["lbl_menu_club", "lbl_members"])
        {
            if (Page.Reachable().Find(control => control.Control.Object.Name == name) is not { Control: not null } entry) return;
            await LogAndRun(action, name, _ => UserInput.Click(entry.Place));
            await ((ScreenPlayer)action.Player).WaitForPage();
        }
        for (var presses = 0; presses < 4; presses++)
        {
            await PressAnything(action);
            await ((ScreenPlayer)action.Player).WaitForPage();
        }
    }

    /// <summary>Goes to the duels for stakes, and bets until the race begins, or leaves the duel. The line loses some events meanwhile.</summary>
    private static async Task Duel(PlayerAction action)
    {
        var (player, random) = ((ScreenPlayer)action.Player, action.Random);
        // The page is opened directly, which newcomers can't do: they would only read that there is no rival, or that they have no coins.
        if (!await TryGoHome(action) || !Services.User.HasUnlock(Services.Balance.RaceModes.First(static mode => mode.Mode == RaceMode.PvPAnte).UnlockRequired)) return;
        await PvpDuelsStartScreen.Open();
        await player.WaitForPage();
        await LogAndRun(action, Key.Return, UserInput.Press);
        await player.WaitForPage();
        var pause = 50 + random.Next(600);
        while (!player.IsClosed && Page.IsOpen<PvpDuelsMatchingScreen>())
        {
            player.NoteSearch();
            if (PvpDuelsMatchingScreen.Screen.Presenter.Model.Opponent is not null && random.Next(pause) == 0) player.Line.LoseEvents(TimeSpan.FromSeconds(1 + random.Next(4)));
            if (random.Next(200) == 0 && Page.Reachable().FindAll(static control => control.Control.Object.Name == "action") is { Count: > 0 } answers)
                await LogAndRun(action, action.Pick(answers), static answer => UserInput.Click(answer.Place));
            if (random.Next(600) == 0)
            {
                await LogAndRun(action, Key.Escape, UserInput.Press); // asks whether to leave the duel
                await player.WaitForPage();
                if (Page.IsOpen<PvpDuelsExitConfirmationPopup>()) await LogAndRun(action, action.Pick(Page.Reachable()), static answer => UserInput.Click(answer.Place));
                await player.WaitForPage();
            }
            await Frame.Next();
        }
    }

    /// <summary>Drives to the end of the race.</summary>
    private static async Task Drive(PlayerAction action)
    {
        var driver = new TestDriver(static key => UserInput.Press(key).Forget());
        while (!((ScreenPlayer)action.Player).IsClosed && Page.IsOpen<HUDScreen>())
        {
            driver.Drive();
            await Frame.Next();
        }
        driver.LetGo();
    }
}
