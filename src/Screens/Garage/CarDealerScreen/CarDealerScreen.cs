using Q2X.Dealer;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.Sound;
using SerializationData.Balance.Impl.Campaign;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>Sells cars. Who has none yet is offered one, and comes out with it.</summary>
[Surrounding(MusicControllerMixer.MusicEnv.CarDealer)]
public sealed class CarDealerScreen : ScreenPresenter<CarDealerScreen, CarDealerScreenModel, CarDealerScreenView, CarDealerScreenPresenter>, IShownCar
{
    private bool _reloadCars = true, _isAside;
    private CarClassBalance? _wanted;

    public CarState? ShownCar => Presenter.Model.CurrentCar?.CarState;

    /// <param name="reloadCars">Off, the player goes on with the car that he looked at.</param>
    /// <param name="wanted">With a reload: he looks first at a car of that class.</param>
    public static async Task<CarDealerScreen?> OpenCarDealer(bool reloadCars, CarClassBalance? wanted = null)
    {
        await Services.Dealer.AwaitInit();
        (Screen._reloadCars, Screen._isAside, Screen._wanted) = (reloadCars, false, wanted);
        return await Open();
    }

    /// <summary>Leaves the picture to the car, until <see cref="OpenCarDealer"/> or the way back.</summary>
    public Task StepAside()
    {
        _isAside = true;
        return SetActive(false);
    }

    /// <summary>Not in a purchase. Details close first, and while the car is turned the screen comes back.</summary>
    public override Task<bool> CanHide() => Task.FromResult(GivesWay());

    /// <summary>Who came for his first car has no page below. He may have got it although he was told otherwise.</summary>
    protected override void GoBack()
    {
        if (Screens.Count > 1 || !Presenter.Model.IsBackButtonVisible) base.GoBack();
        else GoHome().Forget();
    }

    protected override async Task AsyncActivate()
    {
        if (_reloadCars) Presenter.LoadCars(_wanted);
        _reloadCars = false;
        await RepaintAsyncTask();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Interface.Current.Select(View!.MainControl);
    }

    protected override void OnDisable()
    {
        Presenter.Model.VisibleCarDescription = false;
        base.OnDisable();
    }

    private async Task GoHome()
    {
        if (await CanHide()) await Services.Ways.CleanAndGoToMain();
    }

    private bool GivesWay()
    {
        if (Presenter.Model.IsPurchaseInProgress) return false;
        if (_isAside)
        {
            _isAside = false;
            Scenes.Find<PlatformRotator>()?.Leave();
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

    /// <summary>The one that is looked at; null when nothing is on sale.</summary>
    public CarDealerScreenModelSelectedCar? CurrentCar { get; set; }
    public bool IsPurchaseInProgress { get; set; }

    /// <summary>The details are open.</summary>
    public bool VisibleCarDescription { get; set; }

    /// <summary>Not for who has to buy his first car.</summary>
    public bool IsBackButtonVisible { get; set; }

    /// <summary>The list shows the chosen car again, wherever it was scrolled to.</summary>
    public bool ResetScroll { get; set; }
}

/// <param name="CarState">Nobody's: as the platform shows it.</param>
/// <param name="OpensAfter">The race that must be won first; null when the car is open.</param>
public sealed record CarDealerScreenModelSelectedCar(DealerData.DealerCar DealerCar, CarState CarState, bool CanBuy, CampaignRaceBalance? OpensAfter);
