using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Race;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Walk;

/// <summary>Held keys, double presses and abandoned races must never cost a gem or a race, or trap the player on a screen.</summary>
[Collection("evenings")]
[Trait("Length", "long")]
public sealed class HastyPlayerTests
{
    private const int SixteenToTen = 600;

    [Fact]
    public void NothingIsLostByHaste()
    {
        using var playthrough = new Playthrough(new MemoryFolder(), Directory.CreateTempSubdirectory("evening-").FullName, new ManualTime(), SixteenToTen) { ScreenshotFolder = "hasty" };
        playthrough.SkipFirstHour("kettra_boxen", lastRace: "race_1d_3_5", coins: 12_000);
        playthrough.WaitForScreen<LoginScreen>("title page");
        playthrough.PressMainButton<MainScreen>("home");
        var gems = Amount("hard");
        InstallAndRepair(playthrough);
        LeaveAFullBasket(playthrough);
        Assert.Equal(gems, Amount("hard"));
        LeaveARaceOnTheLine(playthrough);
        Assert.Equal(gems, Amount("hard"));
        Assert.Empty(playthrough.Errors);
    }

    private static void InstallAndRepair(Playthrough playthrough)
    {
        playthrough.Select("entries");
        playthrough.PressMainButton<GarageScreen>("garage");
        playthrough.Press(Key.Left, 4);
        playthrough.PressMainButton<CarUpgradeScreen>("upgrades");
        playthrough.Press(Key.Return, 3);
        playthrough.Run(1);
        playthrough.SaveScreenshot("installing");
        playthrough.GoBack<GarageScreen>();
    }

    /// <summary>Previews a colour without buying it. Going back asks once, and the next press leaves the page.</summary>
    private static void LeaveAFullBasket(Playthrough playthrough)
    {
        playthrough.Select("Customise");
        playthrough.PressMainButton<CarCustomizeScreen>("looks");
        playthrough.Select("Custom paint");
        playthrough.Press(Key.Return);
        playthrough.Select("lbl_custom_saturation");
        playthrough.Press(Key.Right, 18);
        var coins = Amount("soft");
        playthrough.Press(Key.Escape);
        playthrough.Press(Key.Escape);
        playthrough.Run(1);
        playthrough.SaveScreenshot("leave without buying");
        playthrough.PressMainButton<GarageScreen>("out without a colour");
        Assert.Equal(coins, Amount("soft"));
    }

    /// <summary>Loses a race by holding the throttle down, repeats it, and leaves it before the start. Nothing may remain of that race.</summary>
    private static void LeaveARaceOnTheLine(Playthrough playthrough)
    {
        playthrough.SelectMainButton();
        playthrough.PressMainButton<StartRaceScreen>("kinds of races");
        playthrough.PressMainButton<CampaignRacesScreen>("next race");
        playthrough.PressMainButton<HUDScreen>("race");
        Input.Feed(InputEvent.Press(Key.Space));
        var race = DragRace.Current!.DragRaceProvider;
        playthrough.Until(() => race.RaceIsMovedToStart, "the race does not start");
        playthrough.Run(1);
        Assert.Equal(1, HUDScreen.GetPresenter().Model.Accelerator.Value);
        playthrough.Until(() => Screens.CurrentScreen is RaceResultScreen, "a car that never shifts does not finish");
        Input.Feed(InputEvent.Release(Key.Space));
        playthrough.WaitForScreen<RaceResultScreen>("lost");

        playthrough.PressMainButton<HUDScreen>("again");
        playthrough.Press(Key.Space);
        Ask(playthrough);
        playthrough.Press(Key.Return, 2); // the first press stays in the race, the second one shifts
        playthrough.Until(() => Screens.CurrentScreen is HUDScreen, "Enter does not keep the player in the race");
        Ask(playthrough);
        playthrough.Press(Key.Right);
        playthrough.PressMainButton<CampaignRacesScreen>("left");
        var (condition, won) = (Condition, Services.User.CampaignProgress!.LatestPassedRace);
        playthrough.Run(90);
        Assert.IsType<CampaignRacesScreen>(Screens.CurrentScreen);
        Assert.Equal((condition, won), (Condition, Services.User.CampaignProgress!.LatestPassedRace));
    }

    private static void Ask(Playthrough playthrough)
    {
        playthrough.Run(1);
        playthrough.Press(Key.Escape);
        playthrough.WaitForScreen<ConfirmPopup>("leave the race");
    }

    private static decimal Amount(string item) => Services.User.Inventory!.GetAmount(Services.Balance.GetItem(item)!);
    private static float Condition => (float)Services.User.CurrentCar!.State.DurabilityState.DurabilityPercentage;
}
