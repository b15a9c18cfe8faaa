using Q2X;
using QVX.Cloud.Shared.Workshop;
using QVX.SerializationData.Balance.Impl;
using SharedClient;
using Vantra;

namespace QVX.UI;

public sealed class CarUpgradeScreenPresenter : Presenter<CarUpgradeScreenModel>
{
    public void Setup(string carId, IWorkshopService workshop) => Model.Set(carId, workshop);

    public override Task UpdateModel()
    {
        Model.Update();
        return Task.CompletedTask;
    }

    /// <summary>Selects a kind of upgrade and shows the next one of that kind.</summary>
    public void SetCurrentUpgrade(UpgradeType type)
    {
        Model.SelectedType = type;
        CarUpgradeScreen.Screen.RepaintNow();
    }

    /// <summary>Selects the next or previous kind, wrapping around at the ends.</summary>
    public void OnStepCategory(int by)
    {
        var count = Model.Categories.Count;
        if (count > 0) SetCurrentUpgrade((UpgradeType)(((int)Model.SelectedType + by + count) % count));
    }

    public void OnStartUpgrade() => StartUpgrade().Forget();
    public void OnSkipUpgradeTimer() => SkipUpgradeTimer().Forget();
    public void OnGoToClub() => ClubScreen.OpenClub().Forget();

    private async Task StartUpgrade()
    {
        if (Model.IsWaitingForUpgradeStart || Model.CurrentCarStateObject is not { } car || Model.CurrentUpgrade is not { } upgrade) return;
        SetWaiting(true);
        try
        {
            JobRefusal.ReportIfRefused(await Model.Workshop.StartUpgrade(car.Id, upgrade.Balance.Name), car.Id, LocalizationKey.ClubWorkshopUpgradeError);
        }
        catch (Exception e)
        {
            JobRefusal.ReportFailure(e, LocalizationKey.ClubWorkshopUpgradeError);
        }
        finally
        {
            SetWaiting(false);
        }
    }

    private async Task SkipUpgradeTimer()
    {
        if (Model.IsFromTimerSkip || TimersSkipHelper.GetCarHeldSlot(Model.CurrentCarStateObject?.Id) is not { } slot) return;
        Model.IsFromTimerSkip = true;
        CarUpgradeScreen.Screen.RepaintNow();
        try
        {
            await TimerSkip.End(slot);
        }
        finally
        {
            Model.IsFromTimerSkip = false;
            CarUpgradeScreen.Screen.StartRepaintAsync();
        }
    }

    private void SetWaiting(bool isWaiting)
    {
        Model.IsWaitingForUpgradeStart = isWaiting;
        CarUpgradeScreen.Screen.StartRepaintAsync();
    }
}
