using System.Globalization;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

public sealed class TestDriveTests
{
    /// <summary>Uses only keys: the car keeps the tuning being tested until the player decides, even if the player is reloaded during a test drive.</summary>
    [Fact]
    public void ATuningCanBeTestedComparedAndKept()
    {
        using var visit = new WorkshopVisit();
        visit.Open(TuningScreen.OpenForCar(Services.User.CurrentCar!.Id));
        visit.Game.Run(.1);
        visit.Press(Key.Right);

        DriveOnce(visit);
        var result = TestDriveResultScreen.Screen.Presenter.Model;
        Assert.True(result.IsPreviousStatsEmpty);
        var first = result.StatItems[0].ValueAfter;
        Assert.InRange(first, 5, 20);
        visit.Press(Key.Return);
        visit.Until(() => Screens.CurrentScreen is TuningScreen { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        Assert.True(TuningScreen.Screen.Presenter.Model.IsUnsaved);

        DriveOnce(visit, isReloaded: true);
        result = TestDriveResultScreen.Screen.Presenter.Model;
        Assert.False(result.IsPreviousStatsEmpty);
        Assert.Equal(first, result.StatItems[0].ValueBefore, .001f);
        visit.Press(Key.Escape);
        visit.Until(() => Screens.CurrentScreen is TuningScreen { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);

        visit.Press(Key.Escape);
        visit.WaitForQuestion();
        visit.Press(Key.Return);
        visit.Until(() => Screens.CurrentScreen is GarageScreen { IsActive: true });
        visit.Game.AssertInSync();
        Assert.True(Services.User.CurrentCar!.State.GetTuningState<CarTuningGearboxState>()!.HasValue());
    }

    /// <summary>All cars are tested under the same conditions, but each keeps its own last result.</summary>
    [Fact]
    public void NewConditionsForgetTheResultsOfAllCars()
    {
        using var visit = new WorkshopVisit();
        var other = Services.User.Game.Cars.First(static car => car != Services.User.CurrentCar).State.RaceStatsState;
        other.OverallRaceTime = 14;
        visit.Open(TestDriveSettingsPopup.Open());
        TestDriveSettingsPopup.Screen.Presenter.Model.Distance = Distance.Distance18;
        visit.Press(Key.Return);
        visit.Until(static () => Screens.CurrentScreen is LoadingScreen);
        Assert.True(other.IsEmpty);
    }

    /// <summary>The race records a penalty as its time, which must neither be shown nor compared with the next run.</summary>
    [Fact]
    public void AFalseStartHasNoTime()
    {
        using var visit = new WorkshopVisit();
        var shown = PractiseLaunch(visit, reaction: -.3f);
        Assert.DoesNotContain("01.000", shown);
        Assert.False(TestDriveResultScreen.Screen.Presenter.Model.StatItems[0].ValueAfter > 0);
        Assert.True(Services.User.CurrentCar!.State.RaceStatsState.IsEmpty);
    }

    [Fact]
    public void TimesOnTheWayIncludeTheReactionAsTheWholeTimeDoes()
    {
        using var visit = new WorkshopVisit();
        var shown = PractiseLaunch(visit, reaction: .5f);
        var split = TestDriveResultScreen.Screen.Presenter.Model.StatItems[1].ValueAfter;
        Assert.Equal(split, float.Parse(shown[shown.IndexOf("1/8") + 1], CultureInfo.CurrentCulture), .05f);
    }

    /// <returns>The HUD's messages and the time at the finish, in order.</returns>
    private static List<string> PractiseLaunch(WorkshopVisit visit, float reaction)
    {
        Services.Races.RunTestingRace(Services.Balance.GetRaceByMode(RaceMode.Tuning), hasBurnout: false, Distance.Distance14, Surface.ASPHALT, isManualStart: true).Forget();
        visit.Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        var (race, finish, shown) = (DragRace.Current!.DragRaceProvider, Scenes.Find<HudAnimationView>()!.FinishTime, new List<string>());
        Input.Feed(InputEvent.Press(Key.Space));
        visit.Until(() => race.RaceIsPrepared && race.TimeToStart <= -reaction);
        visit.Press(Key.Return);
        var driver = new TestDriver(visit.Press);
        visit.Until(() =>
        {
            if (reaction > 0) driver.Drive();
            string[] texts = [.. Scenes.FindAll<HudMessageView>().SelectMany(static view => new[] { view.HeaderLabel.Text, view.BodyLabel.Text }), finish.Text];
            shown.AddRange(texts.Except(shown));
            return Screens.CurrentScreen is TestDriveResultScreen { IsActive: true };
        });
        return shown;
    }

    private static void DriveOnce(WorkshopVisit visit, bool isReloaded = false)
    {
        visit.Press(Key.Return);
        visit.Until(() => Screens.CurrentScreen is TestDriveSettingsPopup { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        var settings = TestDriveSettingsPopup.Screen.Presenter.Model;
        (settings.Distance, settings.HasBurnout) = (Distance.Distance18, false);
        visit.Press(Key.Return);
        visit.Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        if (isReloaded) visit.Game.Run(Services.User.ReloadUser());
        var driver = new TestDriver(visit.Press);
        visit.Until(() =>
        {
            driver.Drive();
            return Screens.CurrentScreen is TestDriveResultScreen { IsActive: true, Planimator.Playing: false };
        });
    }
}
