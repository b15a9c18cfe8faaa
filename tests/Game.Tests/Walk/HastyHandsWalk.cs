using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Race;
using QVX.UI;
using Vantra;
using Vantra.Ui;

namespace QVX.Tests.Walk;

/// <summary>Keys that stay down, presses that come twice, races that are left: it costs nobody a gem, a race or the way out.</summary>
[Collection("evenings")]
[Trait("Length", "long")]
public sealed class HastyHandsWalk
{
    private const int SixteenToTen = 600;

    [Fact]
    public void NothingIsLostByHaste()
    {
        using var evening = new Evening(new MemoryFolder(), Directory.CreateTempSubdirectory("evening-").FullName, new ManualTime(), SixteenToTen) { Album = "hasty" };
        evening.BeginLater("kettra_boxen", lastRace: "race_1d_3_5", coins: 12_000);
        evening.Reach<LoginScreen>("title page");
        evening.GoOn<MainScreen>("home");
        var gems = Amount("hard");
        InstallAndRepair(evening);
        LeaveAFullBasket(evening);
        Assert.Equal(gems, Amount("hard"));
        LeaveARaceOnTheLine(evening);
        Assert.Equal(gems, Amount("hard"));
        Assert.Empty(evening.Errors);
    }

    private static void InstallAndRepair(Evening evening)
    {
        evening.Choose("entries");
        evening.GoOn<GarageScreen>("garage");
        evening.Press(Key.Left, 4);
        evening.GoOn<CarUpgradeScreen>("upgrades");
        evening.Press(Key.Return, 3);
        evening.Run(1);
        evening.Photograph("installing");
        evening.GoBack<GarageScreen>();
    }

    /// <summary>A colour is tried and not paid. Back asks once, and the first press after that is the way out.</summary>
    private static void LeaveAFullBasket(Evening evening)
    {
        evening.Choose("Customise");
        evening.GoOn<CarCustomizeScreen>("looks");
        evening.Choose("Custom paint");
        evening.Press(Key.Return);
        evening.Choose("lbl_custom_saturation");
        evening.Press(Key.Right, 18);
        var coins = Amount("soft");
        evening.Press(Key.Escape);
        evening.Press(Key.Escape);
        evening.Run(1);
        evening.Photograph("leave without buying");
        evening.GoOn<GarageScreen>("out without a colour");
        Assert.Equal(coins, Amount("soft"));
    }

    /// <summary>Lost by one who never lets go of the throttle, repeated, and left before the start. Nobody hears of that race again.</summary>
    private static void LeaveARaceOnTheLine(Evening evening)
    {
        Evening.ChooseMain();
        evening.GoOn<StartRaceScreen>("kinds of races");
        evening.GoOn<CampaignRacesScreen>("next race");
        evening.GoOn<HUDScreen>("race");
        Input.Feed(InputEvent.Press(Key.Space));
        var race = DragRace.Current!.DragRaceProvider;
        evening.Until(() => race.RaceIsMovedToStart, "the race does not begin");
        evening.Run(1);
        Assert.Equal(1, HUDScreen.GetPresenter().Model.Accelerator.Value);
        evening.Until(() => Screens.CurrentScreen is RaceResultScreen, "who never shifts does not arrive");
        Input.Feed(InputEvent.Release(Key.Space));
        evening.Reach<RaceResultScreen>("lost");

        evening.GoOn<HUDScreen>("again");
        evening.Press(Key.Space);
        Ask(evening);
        evening.Press(Key.Return, 2); // twice: the first one stays, the second one shifts
        evening.Until(() => Screens.CurrentScreen is HUDScreen, "Enter does not stay in the race");
        Ask(evening);
        evening.Press(Key.Right);
        evening.GoOn<CampaignRacesScreen>("left");
        var (condition, won) = (Condition, Services.User.CampaignProgress!.LatestPassedRace);
        evening.Run(90);
        Assert.IsType<CampaignRacesScreen>(Screens.CurrentScreen);
        Assert.Equal((condition, won), (Condition, Services.User.CampaignProgress!.LatestPassedRace));
    }

    private static void Ask(Evening evening)
    {
        evening.Run(1);
        evening.Press(Key.Escape);
        evening.Reach<ConfirmPopup>("leave the race");
    }

    private static decimal Amount(string item) => Services.User.Inventory!.GetAmount(Services.Balance.GetItem(item)!);
    private static float Condition => (float)Services.User.CurrentCar!.State.DurabilityState.DurabilityPercentage;
}
