using QVX.BackEnd;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Walk;

[Collection("evenings")]
[Trait("Length", "long")]
public sealed class FirstHourTests
{
    [Fact]
    public void ANewPlayerGetsFromTheFirstScreenToAFasterCarOfTheirOwn()
    {
        var (files, device, time) = (new MemoryFolder(), Directory.CreateTempSubdirectory("evening-").FullName, new ManualTime());
        using (var playthrough = new Playthrough(files, device, time))
        {
            playthrough.WaitForScreen<AgeGateScreen>("age question");
            playthrough.SayAge();
            playthrough.Drive("lesson");
            playthrough.WaitForScreen<RaceResultScreen>("lesson won");
            playthrough.PressMainButton<LoginScreen>("title page");
            playthrough.PressMainButton<CarDealerScreen>("dealer");
            playthrough.PressMainButton<CarUnlockScreen>("first car");
            playthrough.PressMainButton<MainScreen>("home");
            GoToTheNextRace(playthrough);
            for (var race = 1; race <= 5; race++)
            {
                if (race == 3) Upgrade(playthrough);
                do
                {
                    playthrough.PressMainButton<HUDScreen>($"race {race}");
                    playthrough.Drive($"race {race}");
                    playthrough.WaitForScreen<RaceResultScreen>($"result {race}");
                }
                while (!RaceResultScreen.GetPresenter().Model.IsWinner); // the main button repeats the race
                if (race < 5) playthrough.PressMainButton<CampaignRacesScreen>($"after race {race}");
            }
            playthrough.Press(Key.Return);
            playthrough.Run(2);
            playthrough.SaveScreenshot("reward");
            playthrough.PressMainButton<CampaignChaptersScreen>("chapter won");
            GoHome(playthrough);
            ClaimMission(playthrough);
            Repair(playthrough);
            Assert.Empty(playthrough.Errors);
        }
        using (var nextEvening = new Playthrough(files, device, time) { ScreenshotFolder = "next" })
        {
            nextEvening.WaitForScreen<LoginScreen>("the next evening");
            nextEvening.PressMainButton<MainScreen>("all is still there");
            var car = Assert.Single(Services.User.Cars).State;
            Assert.Equal(1, car.UpgradesState.CountInstalled(UpgradeType.Engine, includePending: false));
        }
    }

    private static void GoToTheNextRace(Playthrough playthrough)
    {
        playthrough.PressMainButton<StartRaceScreen>("kinds of races");
        playthrough.PressMainButton<CampaignRacesScreen>("next race");
    }

    /// <summary>Goes through the home screen and the garage, and back to the race.</summary>
    private static void Upgrade(Playthrough playthrough)
    {
        playthrough.GoBack<CampaignChaptersScreen>();
        GoHome(playthrough);
        playthrough.Press(Key.Down);
        playthrough.PressMainButton<GarageScreen>("garage");
        playthrough.Press(Key.Left, 4);
        playthrough.PressMainButton<CarUpgradeScreen>("upgrades");
        playthrough.Press(Key.Return);
        playthrough.Until(() => Services.User.CurrentCar!.State.UpgradesState.CountInstalled(UpgradeType.Engine, includePending: false) == 1, "the upgrade is not installed");
        playthrough.Run(1);
        playthrough.SaveScreenshot("upgraded");
        playthrough.GoBack<GarageScreen>();
        GoToTheNextRace(playthrough);
    }

    private static void GoHome(Playthrough playthrough)
    {
        playthrough.GoBack<CampaignClassesScreen>();
        playthrough.GoBack<StartRaceScreen>();
        playthrough.GoBack<MainScreen>();
    }

    private static void ClaimMission(Playthrough playthrough)
    {
        playthrough.Select("missions");
        playthrough.PressMainButton<MissionsScreen>("missions");
        var coins = Coins;
        playthrough.Select("claim");
        playthrough.Press(Key.Return);
        playthrough.Until(() => Coins > coins, "the mission gives no coins");
        playthrough.Run(1);
        playthrough.SaveScreenshot("points of the day");
        playthrough.PressMainButton<MissionsScreen>("mission claimed");
        playthrough.GoBack<MainScreen>();
    }

    private static void Repair(Playthrough playthrough)
    {
        playthrough.Select("entries");
        playthrough.PressMainButton<GarageScreen>("garage at night");
        playthrough.Select("Service");
        playthrough.PressMainButton<DurabilityScreen>("condition");
        var coins = Coins;
        playthrough.Press(Key.Return);
        playthrough.Until(() => Coins < coins, "the car is not repaired");
        playthrough.Run(2);
        playthrough.SaveScreenshot("repair");
    }

    private static decimal Coins => Services.User.Inventory!.GetAmount(Services.Balance.GetItem("soft")!);
}
