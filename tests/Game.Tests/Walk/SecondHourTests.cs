using QVX.BackEnd;
using QVX.UI;
using Vantra;

namespace QVX.Tests.Walk;

/// <summary>The second hour, with a gamepad alone: custom paint, a leaderboard, a duel, a club, and a second car in reach.</summary>
[Collection("evenings")]
[Trait("Length", "long")]
public sealed class SecondHourTests
{
    [Fact]
    public void AfterAnHourThereIsMoreThanTheCampaign()
    {
        var (files, device, time) = (new MemoryFolder(), Directory.CreateTempSubdirectory("evening-").FullName, new ManualTime());
        string? colour;
        using (var playthrough = new Playthrough(files, device, time) { ScreenshotFolder = "later", HoldsGamepad = true })
        {
            playthrough.SkipFirstHour("kettra_boxen", lastRace: "race_1d_4_5", coins: 12_000);
            playthrough.WaitForScreen<LoginScreen>("title page later");
            playthrough.PressMainButton<MainScreen>("an hour later");
            Paint(playthrough);
            colour = Services.User.CurrentCar!.State.Customization.PaintColor;
            Climb(playthrough);
            LookForARival(playthrough);
            LookAtAClub(playthrough);
            playthrough.GoBack<MainScreen>();
            playthrough.Select("Dealer");
            playthrough.PressMainButton<CarDealerScreen>("a second car in sight");
            Assert.Empty(playthrough.Errors);
        }
        using (var nextEvening = new Playthrough(files, device, time) { ScreenshotFolder = "next" })
        {
            nextEvening.WaitForScreen<LoginScreen>("the next evening in colour");
            nextEvening.PressMainButton<MainScreen>("home in colour");
            Assert.Equal(colour, Services.User.CurrentCar!.State.Customization.PaintColor);
        }
    }

    private static void Paint(Playthrough playthrough)
    {
        playthrough.Select("entries");
        playthrough.PressMainButton<GarageScreen>("garage later");
        playthrough.Select("Customise");
        playthrough.PressMainButton<CarCustomizeScreen>("looks");
        playthrough.Select("Custom paint");
        playthrough.Press(Key.Return);
        playthrough.Run(1);
        playthrough.Select("lbl_custom_saturation");
        playthrough.Press(Key.Right, 18);
        playthrough.Select("lbl_custom_hue");
        playthrough.Press(Key.Right, 11);
        playthrough.Run(1);
        playthrough.SaveScreenshot("a colour is tried");
        playthrough.Select("to basket");
        playthrough.Press(Key.Return);
        playthrough.Select("buy");
        playthrough.Run(.5); // a quick second press buys nothing
        playthrough.SaveScreenshot("basket");
        var before = Services.User.CurrentCar!.State.Customization;
        playthrough.Press(Key.Return);
        playthrough.Until(() => Services.User.CurrentCar!.State.Customization != before, "the car is not painted");
        playthrough.Run(10);
        playthrough.SaveScreenshot("in his own colour");
    }

    /// <summary>Runs a division race, whose result counts on the leaderboard.</summary>
    private static void Climb(Playthrough playthrough)
    {
        playthrough.GoBack<GarageScreen>();
        playthrough.PressMainButton<StartRaceScreen>("all kinds of races");
        playthrough.Select("Divisions");
        playthrough.PressMainButton<DivisionsTierScreen>("divisions");
        playthrough.PressMainButton<DivisionsScreen>("rivals on a board");
        playthrough.PressMainButton<HUDScreen>("ranked race");
        playthrough.Drive("ranked race");
        playthrough.WaitForScreen<RaceResultScreen>("ranked result");
        playthrough.PressMainButton<DivisionsScreen>("on the board");
        playthrough.GoBack<DivisionsTierScreen>();
        playthrough.GoBack<StartRaceScreen>();
    }

    private static void LookForARival(Playthrough playthrough)
    {
        playthrough.Select("Duel");
        playthrough.PressMainButton<PvpStartScreen>("duel");
        playthrough.GoBack<StartRaceScreen>();
        playthrough.Select("Duel for stakes");
        playthrough.PressMainButton<PvpDuelsStartScreen>("duel for stakes");
        playthrough.PressMainButton<PvpDuelsMatchingScreen>("who puts money on it");
        playthrough.GoBack<PvpDuelsStartScreen>();
        playthrough.GoBack<StartRaceScreen>();
        playthrough.GoBack<MainScreen>();
    }

    private static void LookAtAClub(Playthrough playthrough)
    {
        playthrough.Select("Club");
        playthrough.PressMainButton<ClubJoinCreateScreen>("clubs");
        playthrough.Select("Second Gear");
        playthrough.PressMainButton<ClubScreen>("in a club");
    }
}
