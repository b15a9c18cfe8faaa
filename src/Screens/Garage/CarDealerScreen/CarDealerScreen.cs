using Q2X.Dealer;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.Sound;
using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells cars. A player without a car has no back button here and leaves with their first one.</summary>
[MusicEnvironment(MusicControllerMixer.MusicEnv.CarDealer)]
public sealed class CarDealerScreen : ScreenPresenter<CarDealerScreen, CarDealerScreenModel, CarDealerScreenView, CarDealerScreenPresenter>, IShownCar
{
    public CarState? ShownCar => Presenter.Model.CurrentCar?.CarState;

    /// <summary>Whether only the car is shown.</summary>
    public bool IsPageHidden { get; private set; }

    /// <param name="reloadCars">False to keep the car that the player looked at last.</param>
    /// <param name="wanted">The class of car to show first; only used with a reload.</param>
    public static async Task<CarDealerScreen?> OpenCarDealer(bool reloadCars, CarClassBalance? wanted = null)
    {
        await Services.Dealer.AwaitInit();
        Screen.IsPageHidden = false;
        if (reloadCars) Screen.Presenter.LoadCars(wanted); // before the scene is loaded, which shows the car
        return await Open();
    }

    /// <summary>Hides the page to show only the car, until <see cref="OpenCarDealer"/>, the back key, or the end of a popup. Does nothing during a purchase.</summary>
    public async Task HideInterface()
    {
        if (Presenter.Model.IsPurchaseInProgress) return;
        IsPageHidden = true;
        await SetActive(false);
    }

    /// <summary>Refuses during a purchase. Otherwise first closes the details, or brings the page back if only the car is shown.</summary>
    public override Task<bool> CanHide() => Task.FromResult(TryLeave());

    /// <summary>Goes home if there is no page below: a player who came for their first car may own it although the purchase was reported as failed.</summary>
    protected override void GoBack()
    {
        if (Screens.Count > 1 || !Presenter.Model.IsBackButtonVisible) base.GoBack();
        else GoHome().Forget();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        IsPageHidden = false;
        UserInterface.Current.Select(View!.MainControl);
    }

    protected override void OnDisable()
    {
        Presenter.Model.VisibleCarDescription = false;
        base.OnDisable();
    }

    private async Task GoHome()
    {
        if (await CanHide()) await Services.Navigator.CleanAndGoToMain();
    }

    private bool TryLeave()
    {
        if (Presenter.Model.IsPurchaseInProgress) return Presenter.Model.IsBought;
        if (IsPageHidden)
        {
            OpenCarDealer(reloadCars: false).Forget();
            Scenes.Find<PlatformRotator>()?.StopTurning();
            return false;
        }
        if (!Presenter.Model.VisibleCarDescription) return true;
        Presenter.OnInfoCarBackButton();
        return false;
    }

    [Address("Screens/CarDealerScreen")]
    private static SceneObject Template() => new CarDealerScreen { Options = { AdditiveScene = SceneLoader.DealerSceneName } }.Build(new CarDealerScreenView());
}

public sealed class CarDealerScreenModel
{
    public List<DealerData.DealerCar> Cars { get; set; } = [];

    /// <summary>The car that is shown; null when nothing is on sale.</summary>
    public CarDealerScreenModelSelectedCar? CurrentCar { get; set; }
    public bool IsPurchaseInProgress { get; set; }

    /// <summary>Whether the purchase succeeded and the page may close. Until it has, it still shows the bought car.</summary>
    public bool IsBought { get; set; }

    /// <summary>Whether the details are open.</summary>
    public bool VisibleCarDescription { get; set; }

    /// <summary>False until the player owns a car.</summary>
    public bool IsBackButtonVisible { get; set; }

    /// <summary>Whether the list scrolls to the chosen car.</summary>
    public bool ResetScroll { get; set; }
}

/// <param name="CarState">The car as the platform shows it; it has no owner.</param>
/// <param name="OpensAfter">The race that must be won first; null when the car is open.</param>
public sealed record CarDealerScreenModelSelectedCar(DealerData.DealerCar DealerCar, CarState CarState, bool CanBuy, CampaignRaceBalance? OpensAfter);
