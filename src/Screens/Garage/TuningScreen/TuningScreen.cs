using QVX.Cloud.Shared.Data;
using Vantra;

namespace QVX.UI;

/// <summary>Sets up a car: what a turn of a slider does is seen at once, and driven a moment later.</summary>
public sealed class TuningScreen : ScreenPresenter<TuningScreen, TuningScreenModel, TuningScreenView, TuningScreenPresenter>, IShownCar
{
    /// <summary>For as long as the game runs.</summary>
    public static TuningType LastOpenedTab
    {
        get => GameLoop.Current.Part<Memory>().Tab;
        set => GameLoop.Current.Part<Memory>().Tab = value;
    }

    public CarState? ShownCar => Presenter.Model.Car?.State;

    /// <param name="carObjectId">Of the car itself, not of its model.</param>
    public static Task<TuningScreen?> OpenForCar(string carObjectId)
    {
        GetPresenter().InitCar(carObjectId);
        return Open();
    }

    public override Task<bool> CanHide() => Presenter.CanHide();

    protected override async Task AsyncActivate() => await RepaintAsyncTask();

    [Address("Screens/TuningScreen")]
    private static SceneObject Template() => new TuningScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new TuningScreenView());

    private sealed class Memory
    {
        public TuningType Tab;
    }
}

public sealed class TuningScreenModel
{
    /// <summary>Null when the player has lost the car meanwhile.</summary>
    public CarStateObject? Car { get; set; }
    public TuningType TuningType { get; set; }
    public TuningFinalDriveModel FinalDriveModel { get; set; } = null!;
    public TuningBalanceModel PowerTractionModel { get; set; } = null!;

    /// <summary>Without power while no nitro upgrade is in: there is nothing to tune then.</summary>
    public TuningBalanceModel TuningNitroModel { get; set; } = null!;

    /// <summary>Something is tried out that the car has not.</summary>
    public bool IsUnsaved { get; set; }

    /// <summary>The same of what is open, so that it can be taken back.</summary>
    public bool HasTrial { get; set; }

    public bool IsTabLocked(TuningType type) => type == TuningType.Nitro && TuningNitroModel.Power == 0;
}
