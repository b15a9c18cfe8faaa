using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

public sealed class DurabilityScreenView : ScreenView<DurabilityScreenModel, DurabilityScreenPresenter>
{
    private readonly TopWidget _top = new();
    private readonly UICar _car = new();
    private readonly DurabilityPercentView _condition = new();

    public DurabilityRepairView Repair { get; } = new();
    public Control? MainControl => Repair.Buttons.Append(_top.View!.BackButton).FirstOrDefault(static button => button is { Object.ActiveInHierarchy: true, IsInteractable: true });

    protected override SceneObject Build() => Motion.Screen(new("Service")
    {
        new CarUpgradeFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName }, this,
        ScreenVignette.Build(),
        _car.BuildHead(Place.Left(144, 112)), _condition.Build(Place.Left(272, 372)),
        Repair.Build(),
        _top.Build(LocalizationKey.Service),
    });

    protected override void OnWake() => Repair.Init(Presenter);

    public override void Repaint(DurabilityScreenModel model)
    {
        if (model.Car is not { } car) return;
        var restoreTo = model.MaintenanceType == MaintenanceType.None ? 0 : Services.Balance.GetMaintenanceForType(model.MaintenanceType).RestoreToPercentage;
        _car.Set(car);
        _condition.Repaint(model, restoreTo);
        Repair.Repaint(model, car.State, restoreTo);
        KeyFocus.Keep(DurabilityScreen.Screen, MainControl);
    }
}
