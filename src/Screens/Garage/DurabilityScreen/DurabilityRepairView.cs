using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The services for a worn car: both offers, the running one, or a note that the car is like new.</summary>
public sealed class DurabilityRepairView : UiComponent
{
    private readonly PremiumServicePanelView _premium = new();
    private readonly BasicServicePanelView _basic = new();
    private readonly SceneObject _likeNew = new("like new", active: false)
    {
        Place.Right(144, 236), new Panel(),
        new SceneObject("disc") { Place.At(182, 40, 72, 72), new Panel { Role = new() { Fill = Style.Good.WithAlpha(.14f), Radius = 36 } } },
        new SceneObject("tick") { Place.At(200, 58, 36, 36), new Image { Sprite = Icon.Check, Color = Style.Good } },
        new SceneObject("title") { Place.At(28, 136, 380, 48), new Label { Role = Style.CardName, Align = Align.Center, Fit = TextFit.Shrink }, new Localized("lbl_service_new") },
    };

    public RunningServiceView Running { get; } = new();

    /// <summary>The buttons of the services, the best one first.</summary>
    public IEnumerable<Button> Buttons => [_premium.RepairButton, _basic.RepairButton];

    public SceneObject Build() => new("services")
    {
        Place.Fill(), this, _premium.Build(1420, 144), _basic.Build(1420, 580), Running.Build(Place.Right(144, 440)), _likeNew,
    };

    public void Init(DurabilityScreenPresenter presenter)
    {
        _premium.RepairButton.AddClick(presenter.OnPaidRepair);
        _basic.RepairButton.AddClick(presenter.OnFreeRepair);
        Running.Skip.Button.AddClick(presenter.OnSkipTimer);
    }

    /// <param name="restoreTo">The condition after the running service, 0 to 1.</param>
    public void Repaint(DurabilityScreenModel model, CarState car, double restoreTo)
    {
        var isInService = model.MaintenanceType != MaintenanceType.None;
        _premium.Repaint(model);
        _basic.Repaint(model, car, isMain: !_premium.RepairPrice.IsAvailable);
        if (Running.Object.ActiveInHierarchy && !isInService) // a press now was meant to finish the service, in the same place
            foreach (var button in Buttons) button.IgnorePressesBriefly();
        Running.Object.SetActive(isInService);
        if (isInService) Running.Repaint(model, DurabilityStatesSo.ToPercent(restoreTo));
        _likeNew.SetActive(!isInService && model.IsFullDurability);
    }
}
