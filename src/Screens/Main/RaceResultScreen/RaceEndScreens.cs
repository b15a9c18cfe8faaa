using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;

namespace QVX;

/// <summary>The screens after a race: the banner, then the result.</summary>
internal sealed class RaceEndScreens : IRaceEndScreens
{
    [BeforeFirstWake]
    private static void Offer() => Services.Set<IRaceEndScreens>(new RaceEndScreens());

    public void Prepare() => _ = (WinLoseTransitionScreen.Screen, RaceResultScreen.Screen);

    public async Task ShowOutcome(bool? isWin, bool isAlone, Task settled)
    {
        await WinLoseTransitionScreen.Open(isWin, isAlone, settled);
        await WaitCloseTransitionScreen();
    }

    private static async Task WaitCloseTransitionScreen() => await Wait.Until(static () => WinLoseTransitionScreen.IsAnimationCompleted);

    public async Task ShowResult(RaceOutcome outcome)
    {
        if (outcome.Race.Settings.RaceBalance is { Mode: RaceMode.Tuning })
        {
            await TestDriveResultScreen.Open(outcome);
            return;
        }
        await RaceResultScreen.Open(outcome);
        if (outcome.IsCalledOff) InfoPopup.Open("lbl_result_draw");
        else if (!outcome.IsReported) InfoPopup.Open("lbl_result_notcounted");
    }
}
