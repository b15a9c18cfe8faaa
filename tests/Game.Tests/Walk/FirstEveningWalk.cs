using QVX.BackEnd;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Walk;

[Collection("evenings")]
[Trait("Length", "long")]
public sealed class FirstEveningWalk
{
    [Fact]
    public void ANewPlayerGetsFromTheFirstScreenToAFasterCarOfTheirOwn()
    {
        var (files, device, time) = (new MemoryFolder(), Directory.CreateTempSubdirectory("evening-").FullName, new ManualTime());
        using (var playthrough = new Evening(files, device, time))
        {
            playthrough.Reach<AgeGateScreen>("his age");
            playthrough.SayAge();
            playthrough.Drive("lesson");
            playthrough.Reach<RaceResultScreen>("lesson won");
            playthrough.GoOn<LoginScreen>("title page");
            playthrough.GoOn<CarDealerScreen>("dealer");
            playthrough.GoOn<CarUnlockScreen>("first car");
            playthrough.GoOn<MainScreen>("home");
            GoToTheNextRace(playthrough);
            for (var race = 1; race <= 5; race++)
            {
                if (race == 3) Upgrade(playthrough);
                do
                {
                    playthrough.GoOn<HUDScreen>($"race {race}");
                    playthrough.Drive($"race {race}");
                    playthrough.Reach<RaceResultScreen>($"result {race}");
                }
                while (!RaceResultScreen.GetPresenter().Model.IsWinner); // the main button repeats the race
                if (race < 5) playthrough.GoOn<CampaignRacesScreen>($"after race {race}");
            }
            playthrough.Press(Key.Return);
            playthrough.Run(2);
            playthrough.Photograph("reward");
            playthrough.GoOn<CampaignChaptersScreen>("chapter won");
            GoHome(playthrough);
            ClaimMission(playthrough);
            Repair(playthrough);
            Assert.Empty(playthrough.Errors);
        }
        using (var nextEvening = new Evening(files, device, time) { Album = "next" })
        {
            nextEvening.Reach<LoginScreen>("the next evening");
            nextEvening.GoOn<MainScreen>("all is still there");
            var car = Assert.Single(Services.User.Cars).State;
            Assert.Equal(1, car.UpgradesState.CountInstalled(UpgradeType.Engine, includePending: false));
        }
    }

    private static void GoToTheNextRace(Evening playthrough)
    {
        playthrough.GoOn<StartRaceScreen>("kinds of races");
        playthrough.GoOn<CampaignRacesScreen>("next race");
    }

    /// <summary>Goes through the home screen and the garage, and back to the race.</summary>
    private static void Upgrade(Evening playthrough)
    {
        playthrough.GoBack<CampaignChaptersScreen>();
        GoHome(playthrough);
        playthrough.Press(Key.Down);
        playthrough.GoOn<GarageScreen>("garage");
        playthrough.Press(Key.Left, 4);
        playthrough.GoOn<CarUpgradeScreen>("upgrades");
        playthrough.Press(Key.Return);
        playthrough.Until(() => Services.User.CurrentCar!.State.UpgradesState.CountInstalled(UpgradeType.Engine, includePending: false) == 1, "the upgrade is not installed");
        playthrough.Run(1);
        playthrough.Photograph("upgraded");
        playthrough.GoBack<GarageScreen>();
        GoToTheNextRace(playthrough);
    }

    private static void GoHome(Evening playthrough)
    {
        playthrough.GoBack<CampaignClassesScreen>();
        playthrough.GoBack<StartRaceScreen>();
        playthrough.GoBack<MainScreen>();
    }

    private static void ClaimMission(Evening playthrough)
    {
        playthrough.Choose("missions");
        playthrough.GoOn<MissionsScreen>("missions");
        var coins = Coins;
        playthrough.Choose("claim");
        playthrough.Press(Key.Return);
        playthrough.Until(() => Coins > coins, "the mission gives no coins");
        playthrough.Run(1);
        playthrough.Photograph("points of the day");
        playthrough.GoOn<MissionsScreen>("mission claimed");
        playthrough.GoBack<MainScreen>();
    }

    private static void Repair(Evening playthrough)
    {
        playthrough.Choose("entries");
        playthrough.GoOn<GarageScreen>("garage at night");
        playthrough.Choose("Service");
        playthrough.GoOn<DurabilityScreen>("condition");
        var coins = Coins;
        playthrough.Press(Key.Return);
        playthrough.Until(() => Coins < coins, "the car is not repaired");
        playthrough.Run(2);
        playthrough.Photograph("repair");
    }

    private static decimal Coins => Services.User.Inventory!.GetAmount(Services.Balance.GetItem("soft")!);
}
