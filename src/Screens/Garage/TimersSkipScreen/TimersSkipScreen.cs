using QVX.Cloud.Shared.Data;
using QVX.UI.TimersScreen.View;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.TimersScreen;

/// <summary>All cars of the player that are being worked on, and the price to have each of them now.</summary>
public sealed class TimersSkipScreen : ScreenPresenter<TimersSkipScreen, TimersSkipScreenModel, TimersSkipScreenView, TimersSkipScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    /// <param name="isRaceBlocker">Says that this is why no race began.</param>
    public static async Task Open(bool isRaceBlocker)
    {
        var model = GetPresenter().Model;
        model.IsRaceBlocker = isRaceBlocker;
        model.InitTimesSkip();
        if (model.TimersSkip.Count > 0) await Open();
        else if (isRaceBlocker) InfoPopup.Open("lbl_work_busy_desc"); // the car is busy, and no bay knows of it
    }

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.MainControl);
    }

    [Address("Screens/TimersSkipScreen")]
    private static SceneObject Template() => new TimersSkipScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new TimersSkipScreenView());
}
