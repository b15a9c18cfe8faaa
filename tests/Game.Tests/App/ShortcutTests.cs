using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

public sealed class ShortcutTests
{
    private static readonly (Action Go, Type[] Stack)[] Ways =
    [
        (() => Services.Navigator.CleanAndGoToMain(), [typeof(MainScreen)]),
        (() => Services.Navigator.CleanAndGoToPvP(), [typeof(MainScreen), typeof(StartRaceScreen), typeof(PvpStartScreen)]),
        (() => Services.Navigator.CleanAndGoToStakes(), [typeof(MainScreen), typeof(StartRaceScreen), typeof(PvpDuelsStartScreen)]),
        (() => Services.Navigator.CleanAndGoToDivisions(), [typeof(MainScreen), typeof(StartRaceScreen), typeof(DivisionsTierScreen), typeof(DivisionsScreen)]),
        (static () => Services.Navigator.CleanAndGoToUpgrades(), [typeof(MainScreen), typeof(GarageScreen), typeof(CarUpgradeScreen)]),
        (static () => Services.Navigator.CleanAndGoToRepair(), [typeof(MainScreen), typeof(GarageScreen), typeof(DurabilityScreen)]),
        (() => Services.Navigator.CleanAndGoToCampaign(false), [typeof(MainScreen), typeof(StartRaceScreen), typeof(CampaignClassesScreen)]), // no race has been started yet
        (() => { Begin(); Services.Navigator.CleanAndGoToCampaign(false); },
            [typeof(MainScreen), typeof(StartRaceScreen), typeof(CampaignClassesScreen), typeof(CampaignChaptersScreen), typeof(CampaignRacesScreen)]),
    ];

    /// <summary>The back key then leads home, as if the player had opened each screen on the way.</summary>
    [Fact]
    public void AShortcutAlsoAddsTheScreensInBetweenToTheStack()
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        foreach (var (go, stack) in Ways)
        {
            go();
            game.Stage.Until(() => Screens.CurrentScreen?.GetType() == stack[^1] && Screens.CurrentScreen.IsActive && !Preloader.Exist());
            Assert.Equal(stack, Screens.Stack.Select(screen => screen.GetType()));
        }
        Assert.Empty(game.Stage.Errors);
    }

    /// <summary>Without a car, there is no other page to show.</summary>
    [Fact]
    public void ANewPlayerReachesTheDealerWhenItsOffersAreLoadedLate()
    {
        GameApp.Register();
        using var game = new NewPlayerGame(signsIn: false);
        Scenes.Load("Test/Empty");
        game.Session.Link.Answers["GetShopCall"] = "cut off";
        game.SignIn();
        var isThere = Services.Navigator.CleanAndGoToGarage();
        game.Session.Run(5);
        game.Session.Link.Answers.Clear();
        game.Session.Run(isThere);
        Assert.IsType<CarDealerScreen>(Screens.CurrentScreen);
    }

    [Fact]
    public void GoingBackFromTheUpgradesLeadsToTheLostRace()
    {
        using var game = StartedGame.AtTitlePage("kettra_boxen");
        game.Stage.Finish(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(1, 1, 4) }));
        var again = Services.Balance.CampaignRaces[1]; // already won
        foreach (var (mode, isWin, page) in ((RaceMode, bool, Type)[])
        [
            (RaceMode.PvP, false, typeof(PvpStartScreen)),
            (RaceMode.PvPAnte, false, typeof(PvpDuelsStartScreen)),
            (RaceMode.Divisions, false, typeof(DivisionsScreen)),
            (RaceMode.Campaign, true, typeof(GarageScreen)),
            (RaceMode.Campaign, false, typeof(CampaignRacesScreen)),
        ])
        {
            RaceSettings race = new() { RaceBalance = Services.Balance.GetRaceByMode(mode), CampaignRace = mode == RaceMode.Campaign ? again : null };
            game.Stage.Finish(RaceResultScreen.Open(new(new() { Settings = race, IsWin = isWin }, new Dictionary<RewardType, ItemArray>(), 0)));
            RaceResultScreen.GetPresenter().OnUpgradeButton();
            WaitFor(typeof(CarUpgradeScreen));
            Screens.GoBack();
            WaitFor(page);
        }
        Assert.Equal(again.Name, CampaignRacesScreen.Screen.View!.CurrentlySelectedRaceName);
        Assert.Empty(game.Stage.Errors);

        void WaitFor(Type page) =>
            game.Stage.Until(() => Screens.CurrentScreen?.GetType() == page && Screens.CurrentScreen.IsActive && Screens.IsInputEnabled && !Preloader.Exist());
    }

    private static void Begin() => Services.User.Execute(new StartCampaignRaceCommand(new(1, 1, 1)));
}
