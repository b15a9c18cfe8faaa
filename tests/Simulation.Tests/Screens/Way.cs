using QVX.Race;
using QVX.UI;
using Vantra;
using UiScreens = QVX.UI.Screens;

namespace QVX.Simulation;

/// <summary>From wherever somebody is to the page on which he began.</summary>
internal static class Way
{
    private const int MostPresses = 40;

    public static IEnumerable<string> GoHome(Evening run)
    {
        if (run.Town.Screen is not { IsGone: false } player) yield break;
        var path = new List<string>();
        run.Wait(player.Do(async () =>
        {
            for (var presses = 0; !player.IsGone && !IsHome() && presses < MostPresses; presses++)
            {
                path.Add(Page.Name);
                // Who leaves a car with changes is asked what becomes of them.
                if (Page.IsOpen<CarCustomizeScreen>() && Page.Reachable().Find(static control => control.Control.Object.Name == "remove all") is { Control: not null } removeAll)
                {
                    await Hand.Click(removeAll.Place);
                    await player.Settle();
                    continue;
                }
                // Who drives is asked whether he gives up; what is given wants to be taken.
                var givesUp = Page.IsOpen<ConfirmPopup>() && DragRace.Current is not null;
                if (givesUp) await Hand.Press(Key.Right);
                var isAskedAgain = Page.IsOpen<ConfirmPopup>() && path.Count(static page => page == nameof(ConfirmPopup)) > 1; // as for tunings that were not saved
                await Hand.Press(givesUp || isAskedAgain || UiScreens.CurrentScreen!.Options.DontProceedBackButton && !Page.IsOpen<HUDScreen>() ? Key.Return : Key.Escape);
                await player.Settle();
            }
        }), $"{player} goes home");
        if (path.Count == MostPresses) yield return $"{player} has pressed Escape {MostPresses} times, and was at {string.Join(", ", path.TakeLast(8))}";
    }

    private static bool IsHome() => UiScreens.CurrentScreen is MainScreen or LoginScreen or AgeGateScreen || Page.IsOpen<CarDealerScreen>() && Services.User.Cars is [];
}
