using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.UI;
using Vantra;

namespace QVX.Tests;

public sealed class TestDriveTests
{
    /// <summary>Uses only keys: the car keeps the tuning being tested until the player decides.</summary>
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

        DriveOnce(visit);
        result = TestDriveResultScreen.Screen.Presenter.Model;
        Assert.False(result.IsPreviousStatsEmpty);
        Assert.Equal(first, result.StatItems[0].ValueBefore, .001f);
        visit.Press(Key.Escape);
        visit.Until(() => Screens.CurrentScreen is TuningScreen { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);

        visit.Press(Key.Escape);
        visit.Until(() => Screens.CurrentScreen is ConfirmPopup { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        visit.Press(Key.Return);
        visit.Until(() => Screens.CurrentScreen is GarageScreen { IsActive: true });
        visit.Game.AssertInSync();
        Assert.True(Services.User.CurrentCar!.State.GetTuningState<CarTuningGearboxState>()!.HasValue());
    }

    private static void DriveOnce(WorkshopVisit visit)
    {
        visit.Press(Key.Return);
        visit.Until(() => Screens.CurrentScreen is TestDriveSettingsPopup { IsActive: true, Planimator.Playing: false } && Screens.IsInputEnabled);
        var settings = TestDriveSettingsPopup.Screen.Presenter.Model;
        (settings.Distance, settings.HasBurnout) = (Distance.Distance18, false);
        visit.Press(Key.Return);
        visit.Until(() => Screens.CurrentScreen is HUDScreen { IsActive: true });
        var driver = new TestDriver(visit.Press);
        visit.Until(() =>
        {
            driver.Drive();
            return Screens.CurrentScreen is TestDriveResultScreen { IsActive: true, Planimator.Playing: false };
        });
    }
}
