using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Workshop;
using QVX.UI.TimersScreen.View;
using SharedClient;
using Vantra;
using Vantra.Ui;

namespace QVX.UI.TimersScreen;

/// <summary>Lists the player's cars that are in workshops, with the price to finish each of them now.</summary>
public sealed class TimersSkipScreen : ScreenPresenter<TimersSkipScreen, TimersSkipScreenModel, TimersSkipScreenView, TimersSkipScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Services.User.CurrentCar?.State;

    /// <param name="isRaceBlocker">Whether to tell the player that this is why no race began.</param>
    public static async Task Open(bool isRaceBlocker)
    {
        var model = GetPresenter().Model;
        model.IsRaceBlocker = isRaceBlocker;
        model.InitTimesSkip();
        if (model.TimersSkip.Count > 0) await Open();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.MainControl);
    }

    [Address("Screens/TimersSkipScreen")]
    private static SceneObject Template() => new TimersSkipScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new TimersSkipScreenView());
}

public sealed class TimersSkipScreenModel
{
    public IReadOnlyList<TimersSkipData> TimersSkip { get; private set; } = [];

    /// <summary>Whether a race was refused because the current car is busy, and it still is.</summary>
    public bool IsRaceBlocker { get; set; }

    /// <summary>Ids of the cars whose skip was requested and is not answered yet.</summary>
    public HashSet<string> Skipped { get; } = [];

    public void InitTimesSkip()
    {
        var (player, slots, now) = (Services.User, TimersSkipHelper.GetAllWorkshopSlots().ToArray(), Services.GetTime());
        TimersSkip =
        [
            .. player.Cars.Select(car => (Car: car, Slot: slots.GetCarHeldSlot(car.Id, now))).Where(job => job.Slot is not null)
                .Select(job => new TimersSkipData(job.Slot!, job.Car, job.Car.Id == player.CurrentCar?.Id)).Order(new TimersSkipComparer()),
        ];
    }
}

public sealed class TimersSkipScreenPresenter : Presenter<TimersSkipScreenModel>
{
    public override Task UpdateModel()
    {
        var hadWork = Model.TimersSkip.Count > 0;
        Model.InitTimesSkip();
        Model.IsRaceBlocker &= Model.TimersSkip is [{ IsCurrentSelectedCar: true }, ..]; // it may be done while others are not
        if (hadWork && Model.TimersSkip.Count == 0) TimersSkipScreen.Close().Forget();
        return Task.CompletedTask;
    }

    public void OnSkipService(TimersSkipData data) => Skip(data).Forget();

    private async Task Skip(TimersSkipData data)
    {
        if (!Model.Skipped.Add(data.CarStateObject.Id)) return;
        TimersSkipScreen.Screen.RepaintNow();
        try
        {
            await TimerSkip.End(data.Slot);
        }
        finally
        {
            Model.Skipped.Remove(data.CarStateObject.Id);
            TimersSkipScreen.Screen.StartRepaintAsync();
        }
    }
}
