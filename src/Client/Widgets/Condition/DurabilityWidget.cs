using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>
/// The condition of a car on a 436×88 panel that opens its service; during a service, the remaining time:
/// <code>DurabilityWidget condition = new(); … condition.Build(Place.Left(576, 88)) … condition.SetupCar(car.Id);</code>
/// </summary>
public sealed class DurabilityWidget : WidgetPresenter<DurabilityWidgetModel, DurabilityWidgetView, DurabilityWidgetPresenter>
{
    public SceneObject Build(RectTransform place)
    {
        var view = new DurabilityWidgetView();
        var widget = view.Build(place);
        widget.Add(this);
        return widget;
    }

    public void SetupCar(string carObjectId)
    {
        Presenter.CarObjectId = carObjectId;
        if (Object.ActiveInHierarchy) StartRepaintAsync();
    }

    /// <summary>Replaces the click action, which otherwise opens the service.</summary>
    public void OverrideClick(Action onAction) => View!.OverrideClick(onAction);

    protected override void OnWake()
    {
        if (View is { IsClickOverridden: false } view) view.Button.SetAction(() => Services.Navigator.ToService(Presenter.CarObjectId).Forget());
    }
}

public sealed class DurabilityWidgetModel
{
    public double DurabilityPercentage { get; set; }
    public TimeSpan RemainingMaintenanceTime { get; set; }
}

public sealed class DurabilityWidgetPresenter : Presenter<DurabilityWidgetModel>
{
    public string CarObjectId { get; set; } = "";

    public override Task UpdateModel()
    {
        if (Services.User.GetUserCarByServerId(CarObjectId)?.State.DurabilityState is { } durability)
            (Model.DurabilityPercentage, Model.RemainingMaintenanceTime) = (durability.DurabilityPercentage, durability.RemainingMaintenanceTime);
        return Task.CompletedTask;
    }
}
