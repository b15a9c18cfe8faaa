using QVX.BackEnd;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Walk;

/// <summary>The second hour: custom paint, a leaderboard, a duel, a club, and a second car in reach.</summary>
[Collection("evenings")]
[Trait("Length", "long")]
public sealed class LateEveningWalk
{
    [Fact]
    public void AfterAnHourThereIsMoreThanTheCampaign()
    {
        var (files, device, time) = (new MemoryFolder(), Directory.CreateTempSubdirectory("evening-").FullName, new ManualTime());
        string? colour;
        using (var playthrough = new Evening(files, device, time) { Album = "later" })
        {
            playthrough.BeginLater("kettra_boxen", lastRace: "race_1d_4_5", coins: 12_000);
            playthrough.Reach<LoginScreen>("title page later");
            playthrough.GoOn<MainScreen>("an hour later");
            Paint(playthrough);
            colour = Services.User.CurrentCar!.State.Customization.PaintColor;
            Climb(playthrough);
            LookForARival(playthrough);
            LookAtAClub(playthrough);
            playthrough.GoBack<MainScreen>();
            playthrough.Choose("Dealer");
            playthrough.GoOn<CarDealerScreen>("a second car in sight");
            Assert.Empty(playthrough.Errors);
        }
        using (var nextEvening = new Evening(files, device, time) { Album = "next" })
        {
            nextEvening.Reach<LoginScreen>("the next evening in colour");
            nextEvening.GoOn<MainScreen>("home in colour");
            Assert.Equal(colour, Services.User.CurrentCar!.State.Customization.PaintColor);
        }
    }

    private static void Paint(Evening playthrough)
    {
        playthrough.Choose("entries");
        playthrough.GoOn<GarageScreen>("garage later");
        playthrough.Choose("Customise");
        playthrough.GoOn<CarCustomizeScreen>("looks");
        playthrough.Choose("Custom paint");
        playthrough.Press(Key.Return);
        playthrough.Run(1);
        playthrough.Choose("lbl_custom_saturation");
        playthrough.Press(Key.Right, 18);
        playthrough.Choose("lbl_custom_hue");
        playthrough.Press(Key.Right, 11);
        playthrough.Run(1);
        playthrough.Photograph("a colour is tried");
        playthrough.Choose("to basket");
        playthrough.Press(Key.Return);
        playthrough.Choose("buy");
        playthrough.Photograph("basket");
        var before = Services.User.CurrentCar!.State.Customization;
        playthrough.Press(Key.Return);
        playthrough.Until(() => Services.User.CurrentCar!.State.Customization != before, "the car is not painted");
        playthrough.Run(10);
        playthrough.Photograph("in his own colour");
    }

    /// <summary>Runs a division race, whose result counts on the leaderboard.</summary>
    private static void Climb(Evening playthrough)
    {
        playthrough.GoBack<GarageScreen>();
        playthrough.GoOn<StartRaceScreen>("all kinds of races");
        playthrough.Choose("Divisions");
        playthrough.GoOn<DivisionsTierScreen>("divisions");
        playthrough.GoOn<DivisionsScreen>("rivals on a board");
        playthrough.GoOn<HUDScreen>("ranked race");
        playthrough.Drive("ranked race");
        playthrough.Reach<RaceResultScreen>("ranked result");
        playthrough.GoOn<DivisionsScreen>("on the board");
        playthrough.GoBack<DivisionsTierScreen>();
        playthrough.GoBack<StartRaceScreen>();
    }

    private static void LookForARival(Evening playthrough)
    {
        playthrough.Choose("Duel");
        playthrough.GoOn<PvpStartScreen>("duel");
        playthrough.GoBack<StartRaceScreen>();
        playthrough.Choose("Duel for stakes");
        playthrough.GoOn<PvpDuelsStartScreen>("duel for stakes");
        playthrough.GoOn<PvpDuelsMatchingScreen>("who puts money on it");
        playthrough.GoBack<PvpDuelsStartScreen>();
        playthrough.GoBack<StartRaceScreen>();
        playthrough.GoBack<MainScreen>();
    }

    private static void LookAtAClub(Evening playthrough)
    {
        playthrough.Choose("Club");
        playthrough.GoOn<ClubJoinCreateScreen>("clubs");
        playthrough.Choose("Second Gear");
        playthrough.GoOn<ClubScreen>("in a club");
    }
}
