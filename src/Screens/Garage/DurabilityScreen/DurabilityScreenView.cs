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
    private readonly PremiumServicePanelView _premium = new();
    private readonly BasicServicePanelView _basic = new();

    /// <summary>There is nothing to repair.</summary>
    private readonly SceneObject _likeNew = new("like new", active: false)
    {
        Place.OnScreen(1420, 144, 436, 236), new Panel(),
        new SceneObject("disc") { Place.At(182, 40, 72, 72), new Panel { Role = new() { Fill = Style.Good.WithAlpha(.14f), Radius = 36 } } },
        new SceneObject("tick") { Place.At(200, 58, 36, 36), new Image { Sprite = Icon.Check, Color = Style.Good } },
        new SceneObject("title") { Place.At(28, 136, 380, 48), new Label { Role = Style.CardName, Align = Align.Center, Fit = TextFit.Shrink }, new Localized("lbl_service_new") },
    };

    public RunningServiceView Running { get; } = new();
    public Control? MainControl => new[] { _premium.RepairButton, _basic.RepairButton, _top.View!.BackButton }.FirstOrDefault(button => button is { Object.ActiveInHierarchy: true, IsInteractable: true });

    protected override SceneObject Build() => Motion.Screen(new("Service")
    {
        new CarUpgradeFreeLookAxisValuesSetter { FreeLookObjectName = SceneLoader.WorkshopSceneName }, this,
        NightVeils.Build(),
        _car.BuildHead(Place.OnScreen(64, 144, 436, 112)), _condition.Build(Place.OnScreen(64, 272, 436, 372)),
        _premium.Build(1420, 144), _basic.Build(1420, 580), Running.Build(Place.OnScreen(1420, 144, 436, 440)), _likeNew,
        _top.Build(LocalizationKey.Service),
    });

    protected override void OnWake()
    {
        _premium.RepairButton.AddClick(Presenter.OnPaidRepair);
        _basic.RepairButton.AddClick(Presenter.OnFreeRepair);
        Running.Skip.Button.AddClick(Presenter.OnSkipTimer);
    }

    public override void Repaint(DurabilityScreenModel model)
    {
        if (model.Car is not { } car) return;
        var isInService = model.MaintenanceType != MaintenanceType.None;
        var restoreTo = isInService ? Services.User.Game.GameBalance.GetMaintenanceForType(model.MaintenanceType).RestoreToPercentage : 0;
        _car.Set(car);
        _condition.Repaint(model, restoreTo);
        _premium.Repaint(model);
        _basic.Repaint(model, car.State, isMain: !_premium.RepairPrice.IsAvailable);
        Running.Object.SetActive(isInService);
        if (isInService) Running.Repaint(model, DurabilityStatesSo.ToPercent(restoreTo));
        _likeNew.SetActive(!isInService && model.IsFullDurability);
        KeyFocus.Keep(DurabilityScreen.Screen, MainControl);
    }
}
