using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.UI;
using QVX.UI.TimersScreen;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX;

/// <summary>Navigates to screens. A shortcut closes all screens, puts those that lead to the wanted one on the stack, and opens it on top.</summary>
internal sealed class GarageDeepLink : INavigator
{
    [BeforeFirstWake]
    private static void Offer() => Services.Set<INavigator>(new GarageDeepLink());

    public Task ToMain() => MainScreen.Open();
    public Task ToSettings() => SettingsScreen.Show();
    public Task ToShop() => Services.User.HasShop ? ShopScreen.Open() : CarDealerScreen.OpenCarDealer(reloadCars: true);

    /// <summary>Leads to where the player gets more of an item. Coins are not sold: they are won in races.</summary>
    public Task ToItemSource(Item? item)
    {
        var balance = Services.Balance;
        if (item == balance.ItemMapping.SoftCurrencyItem) return StartRaceScreen.Open();
        if (item == balance.ItemMapping.HardCurrencyItem) return ShopScreen.OpenFor("gems");
        return Array.Exists(balance.TicketConfigs, ticket => ticket.TicketItem == item) ? ShopScreen.OpenFor("tickets") : ToShop();
    }

    public Task ToMissions() => MissionsScreen.Open();
    public Task ToTimers() => TimersSkipScreen.Open(isRaceBlocker: false);
    public Task ToService(string carObjectId) => DurabilityScreen.OpenForCar(carObjectId, Services.UserWorkshop);

    public async Task ReturnFromRace(bool wrongConnection)
    {
        await (DragRace.Current?.RaceSettings?.RaceBalance?.Mode switch
        {
            RaceMode.Campaign => CleanAndGoToCampaign(isWinner: false),
            RaceMode.PvP => CleanAndGoToPvP(),
            RaceMode.Divisions => CleanAndGoToDivisions(),
            RaceMode.Tuning => CleanAndGoToTuning(),
            _ => CleanAndGoToGarage(),
        });
        if (wrongConnection) await MsgPopup.OpenMsg(TypeMsg.WrongConnection);
    }

    public async Task CleanAndGoToMain()
    {
        await CleanAsync();
        await MainScreen.Open();
    }

    public async Task CleanAndGoToPvP()
    {
        await CleanAsync();
        await Hide<MainScreen>();
        await Hide<StartRaceScreen>();
        await PvpStartScreen.Open();
    }

    public async Task CleanAndGoToStakes()
    {
        await CleanAsync();
        await Hide<MainScreen>();
        await Hide<StartRaceScreen>();
        await PvpDuelsStartScreen.Open();
    }

    public async Task CleanAndGoToDivisions()
    {
        await CleanAsync();
        await Hide<MainScreen>();
        await Hide<StartRaceScreen>();
        await Hide<DivisionsTierScreen>();
        await DivisionsScreen.Open();
    }

    public async Task CleanAndGoToGarage()
    {
        await CleanAsync();
        await Services.User.AwaitUserState();
        if (Services.User.Game.Cars.Count > 0)
        {
            await MainScreen.Open();
            return;
        }
        while (!(await Services.Dealer.AwaitInit().TryExecute()).IsSuccess) { } // the dealer retries; without a car, there is no other page to show
        await CarDealerScreen.OpenCarDealer(reloadCars: true);
    }

    public async Task CleanAndGoToLogin(bool switchAccount)
    {
        if (switchAccount)
        {
            Services.Settings.AccountIsSelected = false;
            Services.Settings.Save();
        }
        if (!SceneLoader.IsFirstScene) await CleanAsync();
        await SceneLoader.LoadFirstScene();
    }

    public Task CleanAndLeaveLesson() => LoginScreenPresenter.HasEntered ? CleanAndGoToGarage() : CleanAndGoToLogin(switchAccount: false);

    public async void CleanAndGoToUpgrades()
    {
        await CleanAsync();
        await Hide<MainScreen>();
        await Hide<GarageScreen>();
        await OpenUpgrades();
    }

    public async void CleanAndGoToUpgrades(RaceSettings lost)
    {
        await CleanAsync();
        await PushScreensBefore(lost);
        await OpenUpgrades();
    }

    public async void CleanAndGoToRepair()
    {
        await CleanAsync();
        await Hide<MainScreen>();
        if (!Services.UserWorkshop.HasFreeRepairSlot)
        {
            await GarageScreen.Open();
            return;
        }
        await Hide<GarageScreen>();
        if (Services.User.CurrentCar is { } car) await DurabilityScreen.OpenForCar(car.Id, Services.UserWorkshop);
    }

    public async Task CleanAndGoToTuning()
    {
        await CleanAsync();
        await Hide<MainScreen>();
        await Hide<GarageScreen>();
        await TuningScreen.OpenForCar(Services.User.CurrentCar!.Id);
    }

    public async Task CleanAndGoToCampaign(bool isWinner)
    {
        await CleanAsync();
        await OpenCampaignScreenSequence(isWinner);
    }

    public void GoToManageWorkshops() => ClubScreen.OpenWorkshops().Forget();
    public void TryStartRace() => StartRaceScreen.Open().Forget();

    public async Task CleanAsync()
    {
        if (DragRace.Current is { } race)
        {
            foreach (var car in race.DragRaceProvider.Cars) car.Sound?.MuteSoundsImmediately();
            race.End();
            if (Screens.CurrentScreen is not LoadingScreen) await LoadingScreen.Open(); // the race may still be loading
        }
        await SceneLoader.OpenLoadingScreen(unloadScreens: true);
    }

    /// <summary>Opens the deepest level of the campaign at which the player has a choice.</summary>
    /// <param name="nextRace">Whether the last race was won, so that the next one is due.</param>
    private static async Task OpenCampaignScreenSequence(bool nextRace)
    {
        if (Services.User.GameContext is not { } player) return;
        var balance = player.GameBalance;
        if (balance.GetCurrentCampaignRace(player.PlayerState.CampaignProgress) is not { } current)
        {
            await OpenCampaignScreens(null, null);
            return;
        }
        var (chapter, place) = (current.CampaignChapter, new CampaignRace(current));
        var races = balance.CampaignRaces.Select(static race => new CampaignRace(race)).Where(race => race.ClassOrder == place.ClassOrder).ToArray();
        var isLastRace = place.RaceOrder == races.Where(race => race.ChapterOrder == place.ChapterOrder).Max(static race => race.RaceOrder);
        var isLastChapter = place.ChapterOrder == races.Max(static race => race.ChapterOrder);
        if (!nextRace || !isLastRace) await OpenCampaignScreens(chapter.CampaignClass, chapter);
        else await OpenCampaignScreens(isLastChapter ? null : chapter.CampaignClass, null);
    }

    private static async Task OpenCampaignScreens(CampaignClassBalance? classToOpen, CampaignChapterBalance? chapterToOpen)
    {
        await Hide<MainScreen>();
        await Hide<StartRaceScreen>();
        if (classToOpen is null)
        {
            await CampaignClassesScreen.Open();
            return;
        }
        await Hide<CampaignClassesScreen>();
        if (chapterToOpen is null)
        {
            await CampaignChaptersScreen.Open(classToOpen);
            return;
        }
        CampaignChaptersScreen.GetPresenter().Setup(classToOpen);
        await Hide<CampaignChaptersScreen>();
        await CampaignRacesScreen.Open(chapterToOpen);
    }

    /// <summary>Puts the screens through which the player reaches this race on the stack.</summary>
    private static async Task PushScreensBefore(RaceSettings race)
    {
        await Hide<MainScreen>();
        await Hide<StartRaceScreen>();
        switch (race.RaceBalance?.Mode)
        {
            case RaceMode.Campaign when race.CampaignRace is { CampaignChapter: var chapter } lost:
                await Hide<CampaignClassesScreen>();
                CampaignChaptersScreen.GetPresenter().Setup(chapter.CampaignClass);
                await Hide<CampaignChaptersScreen>();
                CampaignRacesScreen.GetPresenter().Setup(chapter, lost);
                await Hide<CampaignRacesScreen>();
                break;
            case RaceMode.PvP:
                await Hide<PvpStartScreen>();
                break;
            case RaceMode.PvPAnte:
                await Hide<PvpDuelsStartScreen>();
                break;
            case RaceMode.Divisions:
                await Hide<DivisionsTierScreen>();
                await Hide<DivisionsScreen>();
                break;
        }
    }

    private static async Task OpenUpgrades()
    {
        if (Services.User.CurrentCar is { } car) await CarUpgradeScreen.Open(car.Id, Services.UserWorkshop);
    }

    /// <summary>Puts a screen on the stack without showing it.</summary>
    private static Task Hide<T>() where T : BaseScreen => Screens.PushInStack<T>();
}
