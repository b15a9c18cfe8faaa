using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DurabilityScreenView : ScreenView<DurabilityScreenModel>
{
    [Authored] public required TopWidget Top { get; init; }
    [Authored] public required UICar Car { get; init; }
    [Authored] public required DurabilityPercentView Condition { get; init; }
    [Authored] public required PremiumServicePanelView Premium { get; init; }
    [Authored] public required BasicServicePanelView Basic { get; init; }
    [Authored] public required RunningServiceView Running { get; init; }

    /// <summary>There is nothing to repair.</summary>
    [Authored] public required SceneObject LikeNew { get; init; }

    public Control? MainControl => new[] { Premium.RepairButton, Basic.RepairButton, Top.View!.BackButton }.FirstOrDefault(button => button is { Object.ActiveInHierarchy: true, IsInteractable: true });

    public void Init(DurabilityScreenPresenter presenter)
    {
        Premium.RepairButton.AddClick(presenter.OnPaidRepair);
        Basic.RepairButton.AddClick(presenter.OnFreeRepair);
        Running.Skip.Button.AddClick(presenter.OnSkipTimer);
    }

    public override void Repaint(DurabilityScreenModel model)
    {
        if (model.Car is not { } car) return;
        var isInService = model.MaintenanceType != MaintenanceType.None;
        var restoreTo = isInService ? Services.Player.Context!.GameBalance.GetMaintenanceForType(model.MaintenanceType).RestoreToPercentage : 0;
        Car.Set(car);
        Condition.Repaint(model, restoreTo);
        Premium.Repaint(model);
        Basic.Repaint(model, car.State, isMain: !Premium.RepairPrice.IsAvailable);
        Running.Object.SetActive(isInService);
        if (isInService) Running.Repaint(model, DurabilityStatesSo.ToPercent(restoreTo));
        LikeNew.SetActive(!isInService && model.IsFullDurability);
        KeyFocus.Keep(DurabilityScreen.Screen, MainControl);
    }
}
