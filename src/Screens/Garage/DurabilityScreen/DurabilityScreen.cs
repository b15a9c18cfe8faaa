using Q2X;
using QVX.Cloud.Shared.Data;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>How worn a car is, and what takes that off.</summary>
public sealed class DurabilityScreen : ScreenPresenter<DurabilityScreen, DurabilityScreenModel, DurabilityScreenView, DurabilityScreenPresenter>, IShownCar
{
    private Action? _onClose;

    public CarState? ShownCar => Presenter.Model.Car?.State;

    /// <param name="carObjectId">Of the car itself, not of its model.</param>
    /// <param name="onClose">Called once the screen was left, in whichever way.</param>
    public static Task<DurabilityScreen?> OpenForCar(string carObjectId, IWorkshopService workshopService, Action? onClose = null)
    {
        WorkshopRoom.Set(Screen, workshopService);
        Screen._onClose = onClose;
        GetPresenter().InitCar(carObjectId, workshopService);
        return Open();
    }

    protected override void OnLeftStack()
    {
        var onClose = _onClose;
        _onClose = null;
        onClose?.Invoke();
    }

    protected override void OnWake()
    {
        View!.Repair.Running.Time.Finished += StartRepaintAsync;
    }

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    protected override void OnEnable()
    {
        base.OnEnable();
        if (View!.MainControl is { } control) Interface.Current.Select(control);
    }

    [Address("Screens/DurabilityScreen")]
    private static SceneObject Template() => new DurabilityScreen().Build(new DurabilityScreenView());
}
