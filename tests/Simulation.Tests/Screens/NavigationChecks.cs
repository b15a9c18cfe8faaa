using QVX.Race;
using QVX.UI;
using Vantra;
using UiScreens = QVX.UI.Screens;

namespace QVX.Simulation;

/// <summary>Whether a player can return to the first page from any other.</summary>
internal static class NavigationChecks
{
    private const int MostPresses = 40;

    public static IEnumerable<string> FindDeadEnds(SimulationRun run)
    {
        if (run.World.Screen is not { IsClosed: false } player) yield break;
        var path = new List<string>();
        run.Wait(player.Do(async () =>
        {
            for (var presses = 0; !player.IsClosed && !IsHome() && presses < MostPresses; presses++)
            {
                path.Add(Page.Name);
                // Leaving a car with changes asks what to do with them.
                if (Page.IsOpen<CarCustomizeScreen>() && Page.Reachable().Find(static control => control.Control.Object.Name == "remove all") is { Control: not null } removeAll)
                {
                    await UserInput.Click(removeAll.Place);
                    await player.WaitForPage();
                    continue;
                }
                // Leaving a race has to be confirmed, and rewards have to be accepted.
                var givesUp = Page.IsOpen<ConfirmPopup>() && DragRace.Current is not null;
                if (givesUp) await UserInput.Press(Key.Right);
                var isAskedAgain = Page.IsOpen<ConfirmPopup>() && path.Count(static page => page == nameof(ConfirmPopup)) > 1; // as when tunings were not saved
                await UserInput.Press(givesUp || isAskedAgain || UiScreens.CurrentScreen!.Options.DontProceedBackButton && !Page.IsOpen<HUDScreen>() ? Key.Return : Key.Escape);
                await player.WaitForPage();
            }
        }), $"{player} goes home");
        if (path.Count == MostPresses) yield return $"{player} has pressed Escape {MostPresses} times, and was at {string.Join(", ", path.TakeLast(8))}";
    }

    private static bool IsHome() => UiScreens.CurrentScreen is MainScreen or LoginScreen or AgeGateScreen || Page.IsOpen<CarDealerScreen>() && Services.User.Cars is [];
}
