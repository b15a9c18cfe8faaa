using QVX.Cloud.Shared.Data;
using Vantra;

namespace QVX.UI;

/// <summary>Tunes a car. The effect of each change is shown at once, and can be tried in a test drive.</summary>
public sealed class TuningScreen : ScreenPresenter<TuningScreen, TuningScreenModel, TuningScreenView, TuningScreenPresenter>, IShownCar
{
    /// <summary>The tab that was open last; kept until the game closes.</summary>
    public static TuningType LastOpenedTab
    {
        get => GameLoop.Current.Part<Memory>().Tab;
        set => GameLoop.Current.Part<Memory>().Tab = value;
    }

    public CarState? ShownCar => Presenter.Model.Car?.State;

    /// <param name="carObjectId">Id of the player's car, not of its model.</param>
    public static Task<TuningScreen?> OpenForCar(string carObjectId)
    {
        GetPresenter().InitCar(carObjectId);
        return Open();
    }

    public override Task<bool> CanHide() => Presenter.CanHide();

    [Address("Screens/TuningScreen")]
    private static SceneObject Template() => new TuningScreen { Options = { AdditiveScene = SceneLoader.WorkshopSceneName } }.Build(new TuningScreenView());

    private sealed class Memory
    {
        public TuningType Tab;
    }
}

public sealed class TuningScreenModel
{
    /// <summary>Null if the player no longer has the car.</summary>
    public CarStateObject? Car { get; set; }
    public TuningType TuningType { get; set; }
    public TuningFinalDriveModel FinalDriveModel { get; set; } = null!;
    public TuningBalanceModel PowerTractionModel { get; set; } = null!;

    /// <summary>Has no power while no nitro upgrade is installed; there is nothing to tune then.</summary>
    public TuningBalanceModel TuningNitroModel { get; set; } = null!;

    /// <summary>Whether the car has changes that are not saved.</summary>
    public bool IsUnsaved { get; set; }

    /// <summary>Whether the open editor has changes that can be reset.</summary>
    public bool CanReset { get; set; }

    /// <summary>Whether the open editor differs from the factory values.</summary>
    public bool CanFactoryReset { get; set; }

    public bool IsTabLocked(TuningType type) => type == TuningType.Nitro && TuningNitroModel.Power == 0;
}
