using QVX.BackEnd;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Walk;

/// <summary>The second half of the first evening: a colour of one's own, rivals on a board, a duel, a club, a second car in sight.</summary>
[Collection("evenings")]
[Trait("Length", "long")]
public sealed class LateEveningWalk
{
    [Fact]
    public void AfterAnHourThereIsMoreThanTheCampaign()
    {
        var (files, device, time) = (new MemoryFolder(), Directory.CreateTempSubdirectory("evening-").FullName, new ManualTime());
        string? colour;
        using (var evening = new Evening(files, device, time) { Album = "later" })
        {
            evening.BeginLater("kettra_boxen", lastRace: "race_1d_4_5", coins: 12_000);
            evening.Reach<LoginScreen>("title page later");
            evening.GoOn<MainScreen>("an hour later");
            Paint(evening);
            colour = Services.User.CurrentCar!.State.Customization.PaintColor;
            Climb(evening);
            LookForARival(evening);
            LookAtAClub(evening);
            evening.GoBack<MainScreen>();
            evening.Choose("Dealer");
            evening.GoOn<CarDealerScreen>("a second car in sight");
            Assert.Empty(evening.Errors);
        }
        using (var nextEvening = new Evening(files, device, time) { Album = "next" })
        {
            nextEvening.Reach<LoginScreen>("the next evening in colour");
            nextEvening.GoOn<MainScreen>("home in colour");
            Assert.Equal(colour, Services.User.CurrentCar!.State.Customization.PaintColor);
        }
    }

    private static void Paint(Evening evening)
    {
        evening.Choose("entries");
        evening.GoOn<GarageScreen>("garage later");
        evening.Choose("Customise");
        evening.GoOn<CarCustomizeScreen>("looks");
        evening.Choose("Custom paint");
        evening.Press(Key.Return);
        evening.Run(1);
        evening.Choose("lbl_custom_saturation");
        evening.Press(Key.Right, 18);
        evening.Choose("lbl_custom_hue");
        evening.Press(Key.Right, 11);
        evening.Run(1);
        evening.Photograph("a colour is tried");
        evening.Choose("to basket");
        evening.Press(Key.Return);
        evening.Choose("buy");
        evening.Photograph("basket");
        var before = Services.User.CurrentCar!.State.Customization;
        evening.Press(Key.Return);
        evening.Until(() => Services.User.CurrentCar!.State.Customization != before, "nobody paints the car");
        evening.Run(10);
        evening.Photograph("in his own colour");
    }

    /// <summary>A race of the divisions, whose result counts on the board.</summary>
    private static void Climb(Evening evening)
    {
        evening.GoBack<GarageScreen>();
        evening.GoOn<StartRaceScreen>("all kinds of races");
        evening.Choose("Divisions");
        evening.GoOn<DivisionsTierScreen>("divisions");
        evening.GoOn<DivisionsScreen>("rivals on a board");
        evening.GoOn<HUDScreen>("ranked race");
        evening.Drive("ranked race");
        evening.Reach<RaceResultScreen>("ranked result");
        evening.GoOn<DivisionsScreen>("on the board");
        evening.GoBack<DivisionsTierScreen>();
        evening.GoBack<StartRaceScreen>();
    }

    private static void LookForARival(Evening evening)
    {
        evening.Choose("Duel");
        evening.GoOn<PvpStartScreen>("duel");
        evening.GoBack<StartRaceScreen>();
        evening.Choose("Duel for stakes");
        evening.GoOn<PvpDuelsStartScreen>("duel for stakes");
        evening.GoOn<PvpDuelsMatchingScreen>("who puts money on it");
        evening.GoBack<PvpDuelsStartScreen>();
        evening.GoBack<StartRaceScreen>();
        evening.GoBack<MainScreen>();
    }

    private static void LookAtAClub(Evening evening)
    {
        evening.Choose("Club");
        evening.GoOn<ClubJoinCreateScreen>("clubs");
        evening.Choose("Second Gear");
        evening.GoOn<ClubScreen>("in a club");
    }
}
