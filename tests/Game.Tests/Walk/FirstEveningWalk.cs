using QVX.BackEnd;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Walk;

public sealed class FirstEveningWalk
{
    [Fact]
    public void ANewPlayerGoesFromTheFirstPictureToHisOwnFasterCar()
    {
        var files = new MemoryFolder();
        using (var evening = new Evening(files))
        {
            evening.Reach<AgeGateScreen>("his age");
            evening.Press(Key.Right, 20);
            evening.Press(Key.Down);
            evening.Press(Key.Return);
            evening.Drive("lesson");
            evening.Reach<RaceResultScreen>("lesson won");
            evening.GoOn<LoginScreen>("title page");
            evening.GoOn<CarDealerScreen>("dealer");
            evening.GoOn<CarUnlockScreen>("first car");
            evening.GoOn<MainScreen>("home");
            evening.GoOn<StartRaceScreen>("kinds of races");
            evening.GoOn<CampaignClassesScreen>("classes");
            evening.GoOn<CampaignChaptersScreen>("chapters");
            evening.GoOn<CampaignRacesScreen>("first race");
            for (var race = 1; race <= 3; race++)
            {
                evening.GoOn<HUDScreen>($"race {race}");
                evening.Drive($"race {race}");
                evening.Reach<RaceResultScreen>($"result {race}");
                evening.GoOn<CampaignRacesScreen>($"after race {race}");
            }
        }
        using (var nextEvening = new Evening(files))
        {
            nextEvening.Reach<LoginScreen>("the next evening");
            nextEvening.GoOn<MainScreen>("all is still there");
            Assert.Single(Services.Player.Context!.Cars);
        }
    }
}
