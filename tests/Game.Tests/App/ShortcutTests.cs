using QVX.Cloud.Shared.Game.Commands;
using QVX.UI;

namespace QVX.Tests;

public sealed class ShortcutTests
{
    private static readonly (Action Go, Type[] Stack)[] Ways =
    [
        (() => GarageDeepLink.CleanAndGoToMain(), [typeof(MainScreen)]),
        (() => GarageDeepLink.CleanAndGoToPvP(), [typeof(MainScreen), typeof(StartRaceScreen), typeof(PvpStartScreen)]),
        (() => GarageDeepLink.CleanAndGoToStakes(), [typeof(MainScreen), typeof(StartRaceScreen), typeof(PvpDuelsStartScreen)]),
        (() => GarageDeepLink.CleanAndGoToDivisions(), [typeof(MainScreen), typeof(StartRaceScreen), typeof(DivisionsTierScreen), typeof(DivisionsScreen)]),
        (GarageDeepLink.CleanAndGoToUpgrades, [typeof(MainScreen), typeof(GarageScreen), typeof(CarUpgradeScreen)]),
        (GarageDeepLink.CleanAndGoToRepair, [typeof(MainScreen), typeof(GarageScreen), typeof(DurabilityScreen)]),
        (() => GarageDeepLink.CleanAndGoToCampaign(false), [typeof(MainScreen), typeof(StartRaceScreen), typeof(CampaignClassesScreen)]), // not begun yet
        (() => { Begin(); GarageDeepLink.CleanAndGoToCampaign(false); },
            [typeof(MainScreen), typeof(StartRaceScreen), typeof(CampaignClassesScreen), typeof(CampaignChaptersScreen), typeof(CampaignRacesScreen)]),
    ];

    /// <summary>The back key then leads home as if the player had walked there.</summary>
    [Fact]
    public void AShortcutLaysTheWayBack()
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

    private static void Begin() => Services.User.Execute(new StartCampaignRaceCommand(new(1, 1, 1)));
}
