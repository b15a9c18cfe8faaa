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
    public void ANewPlayerGoesFromTheFirstPictureToHisOwnFasterCar()
    {
        var (files, device, time) = (new MemoryFolder(), Directory.CreateTempSubdirectory("evening-").FullName, new ManualTime());
        using (var evening = new Evening(files, device, time))
        {
            evening.Reach<AgeGateScreen>("his age");
            evening.SayAge();
            evening.Drive("lesson");
            evening.Reach<RaceResultScreen>("lesson won");
            evening.GoOn<LoginScreen>("title page");
            evening.GoOn<CarDealerScreen>("dealer");
            evening.GoOn<CarUnlockScreen>("first car");
            evening.GoOn<MainScreen>("home");
            GoToTheNextRace(evening);
            for (var race = 1; race <= 5; race++)
            {
                if (race == 3) Upgrade(evening);
                do
                {
                    evening.GoOn<HUDScreen>($"race {race}");
                    evening.Drive($"race {race}");
                    evening.Reach<RaceResultScreen>($"result {race}");
                }
                while (!RaceResultScreen.GetPresenter().Model.IsWinner); // the main button drives it again
                if (race < 5) evening.GoOn<CampaignRacesScreen>($"after race {race}");
            }
            evening.Press(Key.Return);
            evening.Run(2);
            evening.Photograph("reward");
            evening.GoOn<CampaignChaptersScreen>("chapter won");
            GoHome(evening);
            ClaimMission(evening);
            Repair(evening);
            Assert.Empty(evening.Errors);
        }
        using (var nextEvening = new Evening(files, device, time) { Album = "next" })
        {
            nextEvening.Reach<LoginScreen>("the next evening");
            nextEvening.GoOn<MainScreen>("all is still there");
            var car = Assert.Single(Services.User.Cars).State;
            Assert.Equal(1, car.UpgradesState.CountInstalled(UpgradeType.Engine, includePending: false));
        }
    }

    private static void GoToTheNextRace(Evening evening)
    {
        evening.GoOn<StartRaceScreen>("kinds of races");
        evening.GoOn<CampaignRacesScreen>("next race");
    }

    /// <summary>By way of home and garage, and back to the race.</summary>
    private static void Upgrade(Evening evening)
    {
        evening.GoBack<CampaignChaptersScreen>();
        GoHome(evening);
        evening.Press(Key.Down);
        evening.GoOn<GarageScreen>("garage");
        evening.Press(Key.Left, 4);
        evening.GoOn<CarUpgradeScreen>("upgrades");
        evening.Press(Key.Return);
        evening.Until(() => Services.User.CurrentCar!.State.UpgradesState.CountInstalled(UpgradeType.Engine, includePending: false) == 1, "the upgrade does not end");
        evening.Run(1);
        evening.Photograph("upgraded");
        evening.GoBack<GarageScreen>();
        GoToTheNextRace(evening);
    }

    private static void GoHome(Evening evening)
    {
        evening.GoBack<CampaignClassesScreen>();
        evening.GoBack<StartRaceScreen>();
        evening.GoBack<MainScreen>();
    }

    private static void ClaimMission(Evening evening)
    {
        evening.Choose("missions");
        evening.GoOn<MissionsScreen>("missions");
        var coins = Coins;
        evening.Choose("claim");
        evening.Press(Key.Return);
        evening.Until(() => Coins > coins, "no coins come from the mission");
        evening.Run(1);
        evening.Photograph("points of the day");
        evening.GoOn<MissionsScreen>("mission claimed");
        evening.GoBack<MainScreen>();
    }

    private static void Repair(Evening evening)
    {
        evening.Choose("entries");
        evening.GoOn<GarageScreen>("garage at night");
        evening.Choose("Service");
        evening.GoOn<DurabilityScreen>("condition");
        var coins = Coins;
        evening.Press(Key.Return);
        evening.Until(() => Coins < coins, "nobody repairs the car");
        evening.Run(2);
        evening.Photograph("repair");
    }

    private static decimal Coins => Services.User.Inventory!.GetAmount(Services.Balance.GetItem("soft")!);
}
