using QVX.UI;
using Vantra.Ui;

namespace QVX.Tests;

internal static class DuelPlay
{
    /// <summary>The button that raises in coins, or the one that leaves it at the last stake; null while the player has no say.</summary>
    public static Button? Answer(bool isToRace)
    {
        var view = PvpDuelsMatchingScreen.Screen.View!;
        if (PvpDuelsMatchingScreen.Screen.Presenter.Model.CurrentState is not (ScreenState.FistBet or ScreenState.SecondBet)) return null;
        var (first, second) = (view.FirstBetsBlock, view.SecondBetsBlock);
        if (first.Object.ActiveInHierarchy) return (isToRace ? first.RaceCurrentBetControl : first.RaiseSoftCurrencyControl).ActionButton;
        if (second.Object.ActiveInHierarchy) return (isToRace ? second.CallAndRaceWithCurrentBet : second.RaiseBetControl).ActionButton;
        return null;
    }
}
