using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using QVX.UI.Tutorial;
using SharedClient;
using Vantra;

namespace QVX.UI;

public sealed class MainScreenPresenter : Presenter<MainScreenModel>
{
    /// <summary>The name both of the offer and of the tutorial step that introduces it.</summary>
    public const string OfferKey = "shop_featured_first_night";

    private const string OfferShop = "featured";

    /// <summary>Also contains those that the back end has not marked as read yet.</summary>
    private readonly HashSet<string> _readRewards = [];
    private bool _isRewardShown;

    public override Task UpdateModel()
    {
        var player = Services.User;
        Model.CurrentCar = player.CurrentCar;
        Model.IsVisibleRaceButton = player.CurrentCar is not null;
        Model.IsVisibleGarageButton = player.Cars.Count > 0;
        Model.IsVisibleCarDealerButton = Services.Dealer.HasCarsForSale(player);
        Model.IsVisibleInventoryButton = Services.NftInventory.Items is { Count: > 0 };
        Model.HasAnyAvailableUpgradesForPurchase = player.HasAnyAvailableUpgradesForPurchase;
        Model.UserLine = GetUserLine();
        Model.Missions = GetMissions();
        UpdateNotifications();
        ShowUserPendingReward().Forget();
        return Task.CompletedTask;
    }

    /// <summary>Whether the tutorial has introduced the offer, and it is neither bought nor loaded yet.</summary>
    public bool ShouldLoadOffer => Model.Offer is null && Services.Tutorial.IsTutorialCompleted(OfferKey) && !OffersWidget.GetOfferWasBought(OfferKey);

    /// <summary>Asks the shop for the offer.</summary>
    /// <returns>Whether it has come.</returns>
    public async Task<bool> LoadOffer()
    {
        var shop = await Services.ShopService.GetRegularShop(OfferShop);
        Model.Offer = shop?.CurrentTab?.Items?.Select(ShopItemModel.FromItem).FirstOrDefault(static offer => offer.CustomData?.LimitedPurchaseKey == OfferKey);
        return Model.Offer is not null;
    }

    /// <returns>Whether the notification has changed.</returns>
    public bool UpdateNotifications()
    {
        var isNew = Services.Club is { Exist: true, ClubChatService.HasNewMessages: true } ||
            Unlocks.IsNew(Unlocks.Clubs, Services.User.GameContext?.GameBalance.ClubSettings?.UnlockRequired);
        var hasChanged = isNew != Model.HasNewClubNotification;
        Model.HasNewClubNotification = isNew;
        return hasChanged;
    }

    /// <summary>
    /// Shows pending rewards one after the other, each after the previous popup was closed, and none during a duel's betting, or while a race
    /// loads or runs. A reward that the player has not closed themselves is shown again with the next repaint of the home screen.
    /// </summary>
    public async Task ShowUserPendingReward()
    {
        if (_isRewardShown) return;
        _isRewardShown = true;
        try
        {
            while (Services.RaceEvents.RunningRace is null && FindReward() is { } reward)
            {
                if (IsBusy())
                {
                    await Wait.Until(static () => !IsBusy()); // loading closes all popups
                    continue;
                }
                reward.InitializeBalance(Services.Balance);
                if (!await DivisionEndRewardPopup.Show(reward)) return;
                _readRewards.Add(reward.NotificationId);
                Services.User.ReadNotify(reward.NotificationId);
            }
        }
        finally
        {
            _isRewardShown = false;
        }
    }

    public void OnUserDivisionsSeasonEndReward(IAggregateEvent evt)
    {
        if (evt is PlayerWonDivisionEvent) ShowUserPendingReward().Forget();
    }

    public void OnStartRace() => Services.Navigator.TryStartRace();
    public void OnOpenGarage() => GarageScreen.Open().Forget();
    public void OnOpenCarDealer() => CarDealerScreen.OpenCarDealer(reloadCars: true).Forget();
    public void OnOpenClubs() => ClubScreen.OpenClub().Forget();
    public void OnOpenInventory() => NFTInventoryScreen.Open().Forget();
    public void OnOpenMyCars() => CarsGarageScreen.OpenWithScene(SceneLoader.WorkshopSceneName).Forget();
    public void OnOpenUser() => SettingsScreen.OpenLoginTab().Forget();

    private static bool IsBusy() => !Screens.IsInputEnabled || Preloader.Exist() || RaceEvents.IsDuelPending;

    private PlayerRewardNotify? FindReward() =>
        Services.User.GameContext?.PlayerState.Notifications.OfType<PlayerRewardNotify>().FirstOrDefault(reward => !reward.IsRead && !_readRewards.Contains(reward.NotificationId));

    private static string GetUserLine()
    {
        var rank = Services.User.CurrentCarBalance is { } car ? ClientDivisionsHelper.GetActiveSubdivision(car.CarClass)?.SubdivisionRank : null;
        var club = Services.Club.CurrentClubDetails?.Name ?? (Services.Club.IsKnown ? "lbl_menu_noclub".Localize() : "");
        var division = rank is null ? "" : $"{rank.RankTitle.Localize()} {rank.RankLevel}";
        return division + (division.Length > 0 && club.Length > 0 ? " · " : "") + club;
    }

    private static (int, int, bool)? GetMissions()
    {
        var missions = Services.MissionsProcessor.Missions.Where(static mission => mission.Type == MissionType.Daily).ToArray(); // yesterday's, until today's have come
        return missions is [] ? null : (missions.Count(static mission => mission.Progress.IsDone), missions.Length, Services.MissionsProcessor.HasNews);
    }
}
