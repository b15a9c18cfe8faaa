using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

public class CarStateTests
{
    private readonly TestGame _game = new();

    private CarState Car => _game.Car;

    [Fact]
    public void AnUpgradeCountsFromTheEndOfItsInstallationEvenIfThatIsSkipped()
    {
        var told = new List<string>();
        Action<string, CarUpgradesState, CarUpgradeBalance> broken = (_, _, _) => throw new InvalidOperationException("listener"),
            started = (car, upgrades, step) => Tell(upgrades, $"{car} starts {step.Name}, {upgrades.RemainingTime.TotalMinutes} min"),
            completed = (_, upgrades, step) => Tell(upgrades, $"{step.Name} {upgrades.IsInstalled(step)}");
        CarUpgradesState.InstallStarted += broken + started;
        CarUpgradesState.InstallCompleted += completed;
        try
        {
            Install("Engine_1_1");
            Assert.Equal((0, 1, 0), (Count(false), Count(true), Car.UpgradesState.GetInstalledValueFor(UpgradeType.Engine)));
            _game.Pass(TimeSpan.FromMinutes(10));
            Install("Engine_1_2");
            _game.Run(new InboxTimerSkip("id", "test", TestGame.CarId, _game.Now, _game.Now, DebugTimerType.Upgrade, true));
            Assert.Equal((2, 5), (Count(false), Car.UpgradesState.GetInstalledValueFor(UpgradeType.Engine)));
            _game.Pass(TimeSpan.FromHours(1)); // the timer of the skipped installation must be gone

            _game.Context.SuppressEvents = true;
            Install("Engine_2_1");
            _game.Pass(TimeSpan.FromHours(1));

            Assert.Equal(["boxer starts boxer_Engine_1_1, 10 min", "boxer_Engine_1_1 True", "boxer starts boxer_Engine_1_2, 40 min", "boxer_Engine_1_2 True"], told);
            Assert.Equal(["boxer_Q2Z_1_1"], Car.AllAvailableToInstallUpgrades.Select(step => step.Name));
        }
        finally
        {
            CarUpgradesState.InstallStarted -= broken + started;
            CarUpgradesState.InstallCompleted -= completed;
        }

        void Tell(CarUpgradesState upgrades, string what)
        {
            if (upgrades == Car.UpgradesState) told.Add(what); // other tests install upgrades, too
        }

        int Count(bool includePending) => Car.UpgradesState.CountInstalled(UpgradeType.Engine, includePending);
        void Install(string step) => Assert.NotEqual("refused", _game.Run(
            new CarUpgradesState.InboxWorkshopCarUpgrade("id", "test", TestGame.CarId, "boxer_" + step, 8, 1, 1)));
    }

    [Fact]
    public void ARepairShowsItsProgressAndIsCompletedOnTimeOrAtTheNextStart()
    {
        Car.DurabilityState.SetDurabilityUnits(60);
        _game.Run(Repair());
        _game.Pass(TimeSpan.FromSeconds(20));
        Assert.True(Car.DurabilityState.IsInMaintenance);
        Assert.Equal((80, 60), (Car.DurabilityState.CurrentDurabilityInPercentage, Car.DurabilityState.DurabilityUnits));
        _game.Now += TimeSpan.FromSeconds(20); // over, but the timer has not applied it yet
        Assert.Equal((100, 60), (Car.DurabilityState.CurrentDurabilityInPercentage, Car.DurabilityState.DurabilityUnits));
        _game.Pass(TimeSpan.Zero);
        Assert.Equal((100, MaintenanceType.None), (Car.DurabilityState.DurabilityUnits, Car.DurabilityState.MaintenanceType));

        _game.Hold(Soft, 100);
        Car.DurabilityState.SetDurabilityUnits(60);
        _game.Run(Repair());
        _game.Reload(away: TimeSpan.FromHours(1));
        Assert.Equal((100, 0), (Car.DurabilityState.DurabilityUnits, Car.DurabilityState.RefreshableDurabilityPercentage));

        // An administrator restores more than the repair would. The end of the repair must leave nothing for the next start.
        _game.Hold(Soft, 100);
        Car.DurabilityState.SetDurabilityUnits(60);
        _game.Run(Repair());
        _game.Run(new AdminSetDurabilityCommand(100, TestGame.CarId, "test"));
        _game.Pass(TimeSpan.FromHours(1));
        Car.DurabilityState.SetDurabilityUnits(50);
        _game.Reload();
        Assert.Equal(50, Car.DurabilityState.DurabilityUnits);

        static Command Repair() => new CarDurabilityState.InboxWorkshopCarMaintenance("id", "test", TestGame.CarId, MaintenanceType.Paid, 1, 1);
    }

    [Fact]
    public void EveryValueOfDurabilityIsReadAsItWasSet()
    {
        var durability = Car.DurabilityState;
        for (var all = 1; all <= 3000; all += 7)
        {
            Car.Balance.Durability = all;
            for (var units = 0; units <= all; units++)
            {
                durability.SetDurabilityUnits(units);
                if (durability.DurabilityUnits != units) Assert.Fail($"{units} of {all} became {durability.DurabilityUnits}");
            }
        }

        durability.SetDurabilityPercentage(0.29);
        Assert.Equal(29, durability.CurrentDurabilityInPercentage);
    }

    [Fact]
    public void TheFactoryLookIsAppliedOnceAndNeverReplacesAPaidOne()
    {
        Assert.Equal("#FFFFFFFF", Car.Customization.SmokeColor);
        Car.Customization = default;
        _game.Reload();
        Assert.Null(Car.Customization.SmokeColor);

        var swift = _game.AddCar("other", "swift").State;
        Assert.True(swift.CustomizationState.NeedApplyPreinstalledCustomization);
        _game.Run(new CustomizationState.InboxWorkshopCarCustomize("id", "test", "other", swift.Customization, default, 1, 1));
        swift.Balance.PreinstalledCustomize = new() { SmokeColor = "#FF0000FF" };
        _game.Reload();
        Assert.Null(_game.Context.Cars[1].State.Customization.SmokeColor);
    }

    [Fact]
    public void ACopyHasItsOwnLookAndTheSameUpgrades()
    {
        var copy = Car.Copy();
        copy.Customization = copy.Customization with { Rim = "star_5" };

        Assert.Null(Car.Customization.Rim);
        Assert.Same(Car.UpgradesState, copy.UpgradesState);
        Assert.False(Car.Equals(copy));
        Assert.Equal((Car.Balance, Car.ExternalId, 0), (copy.Balance, copy.ExternalId, copy.CarStatistics.Mileage));
    }

    [Fact]
    public void ATestDrivesResultsAreClearedExceptForItsDistances()
    {
        var stats = Car.RaceStatsState;
        (stats.Distance14Time, stats.MaxSpeed, stats.OverallRaceTime) = (12, 200, 13);
        stats.Clear();
        Assert.Equal((true, 12, 0), (stats.IsEmpty, stats.GetDistanceTime(Distance.Distance14), stats.GetDistanceTime(Distance.Distance1)));
    }

    [Fact]
    public void ChangesOfALookAreNamedLikeTheirPrices()
    {
        var from = new Customize { Rim = "star_5", UnderglowColor = "#00FF00FF" };
        var to = new Customize { PaintMaterial = PaintFinishType.GLOSS, BodyKits = new() { Hood = CustomizationVariant.C } };

        Assert.Equal(
            [new(CustomizationPart.CustomMaterial, "GLOSS"), new(CustomizationPart.Hood, "C"), new(CustomizationPart.Rims, null), new(CustomizationPart.Underglow, "Stock")],
            CustomizationExtensions.GetCustomizeDifferences(from, to));
    }
}
