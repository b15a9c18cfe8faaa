using QVX.UI;
using Vantra.Ui;

namespace QVX.Tests;

internal static class DuelPlay
{
    /// <summary>Returns the button that raises in coins, or the one that races for the current stake; null while it is not the player's turn.</summary>
    public static Button? Answer(bool isToRace)
    {
        var view = PvpDuelsMatchingScreen.Screen.View!;
        var (first, second) = (view.FirstBetsBlock, view.SecondBetsBlock);
        var answer = PvpDuelsMatchingScreen.Screen.Presenter.Model.CurrentState switch
        {
            ScreenState.FistBet => isToRace ? first.RaceCurrentBetControl : first.RaiseSoftCurrencyControl,
            ScreenState.SecondBet => isToRace ? second.CallAndRaceWithCurrentBet : second.RaiseBetControl,
            _ => null,
        };
        return answer?.ActionButton is { IsUsable: true } button && button.Object.ActiveInHierarchy ? button : null;
    }
}
