using QVX.Cloud.Shared.Data;
using QVX.Sound;
using Vantra;
using Vantra.Ui;

namespace QVX.UI;

/// <summary>The home screen. Its main button starts a race; all others lead to a better car.</summary>
[MusicEnvironment(MusicControllerMixer.MusicEnv.Main)]
public sealed class MainScreen : ScreenPresenter<MainScreen, MainScreenModel, MainScreenView, MainScreenPresenter>
{
    private bool _hasAskedForOffer;

    protected override void OnWake()
    {
        Services.User.ServerEvent += Presenter.OnUserDivisionsSeasonEndReward;
    }

    protected override void OnDestroy() => Services.User.ServerEvent -= Presenter.OnUserDivisionsSeasonEndReward;

    protected override void OnEnable()
    {
        base.OnEnable();
        UserInterface.Current.Select(View!.MainButton);
        Screens.DataChanged += OnDataChanged;
        _hasAskedForOffer = false;
        LoadOffer().Forget();
    }

    protected override void OnDisable()
    {
        Screens.DataChanged -= OnDataChanged;
        base.OnDisable();
    }

    /// <summary>Loads the offer if it is introduced only now: that tutorial step runs over this screen.</summary>
    private void OnDataChanged() => LoadOffer().Forget();

    /// <summary>Loads the offer, once per visit: a shop that has none or does not answer would otherwise be asked at every change.</summary>
    private async Task LoadOffer()
    {
        if (_hasAskedForOffer || !Presenter.ShouldLoadOffer) return;
        _hasAskedForOffer = true;
        if (await Presenter.LoadOffer()) StartRepaintAsync();
    }

    protected override void FixedUpdate()
    {
        if (Presenter.UpdateNotifications()) StartRepaintAsync();
    }

    [Address("Screens/MainScreen")]
    private static SceneObject Template() =>
        new MainScreen { Options = { AdditiveScene = SceneLoader.HomeSceneName, DontProceedBackButton = true, DontBlockInputOnShowAnimation = true } }.Build(new MainScreenView());
}

public sealed class MainScreenModel
{
    /// <summary>Null for a player who has none yet.</summary>
    public CarStateObject? CurrentCar { get; set; }
    public bool IsVisibleRaceButton { get; set; }
    public bool IsVisibleGarageButton { get; set; }
    public bool IsVisibleCarDealerButton { get; set; }

    /// <summary>Whether the player has tokens.</summary>
    public bool IsVisibleInventoryButton { get; set; }
    public bool HasAnyAvailableUpgradesForPurchase { get; set; }
    public bool HasNewClubNotification { get; set; }

    /// <summary>The line below the player's name: their division and club.</summary>
    public string UserLine { get; set; } = "";

    /// <summary>The offer for new drivers; null until the shop has answered.</summary>
    public ShopItemModel? Offer { get; set; }

    /// <summary>Null until they are loaded, and for a player without any.</summary>
    public (int Done, int All, bool HasNews)? Missions { get; set; }
}
