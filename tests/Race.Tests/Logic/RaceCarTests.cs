/*
 * Covers how RaceCarFactory turns a description and upgrades into a car, how such a car behaves on
 * its own, and what CarRaceStats records about it. Upgrades are records, so tests vary them using
 * with-expressions and rebuild the car. State tests compare CarState snapshots of two cars built
 * alike, and the last test runs a complete HeadlessRace to check that its statistics agree with
 * one another.
 */
using QVX.Net.Packets;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vyro.Internal;

namespace QVX.Tests.Logic;

public class RaceCarTests
{
    [Fact]
    public void UpgradesAreAppliedBeforeTuning()
    {
        var desc = TestCars.Describe();
        desc.CarDesc.engine.torqueCurveSamples[2].torque = 300;
        var upgrades = RaceCarUpgradeParams.CreateTestUpgrades() with
        {
            EngineUpgrade = 20,
            TuningParams = new TuningParams(0, [], PowerBalanceTuningValue: 0.1f, TractionBalanceTuningValue: -0.5f),
        };

        var car = RaceCarFactory.CreateCar(desc, isWetAsphalt: false, upgrades);

        // The order shows in the numbers: (300 + 20) × 1.1 = 352, whereas tuning first would give
        // 300 × 1.1 + 20 = 350.
        Assert.Equal(352, car.CarDesc.engine.torqueCurveSamples[2].torque, 0.001f);
        // Likewise (1 + 0.277) × 0.5 = 0.6385, whereas tuning first would give 0.777.
        Assert.Equal((1 + 0.277f) / 2, car.CarDesc.rearTyre.frictionMultiplier, 0.001f);
        Assert.Equal((1416.8f, 3.9f, 6), (car.CarDesc.weight.mass, car.CarDesc.gearBox.finalDrive, car.NumGears));
        // One description serves several cars, so the factory must not write upgrades back into
        // its torque samples.
        Assert.Equal(300, desc.CarDesc.engine.torqueCurveSamples[2].torque); // the description is unchanged

        float[] gears = [4, 3, 2, 1.5f, 1.2f, 1];
        upgrades = upgrades with { TuningParams = new TuningParams(4.4f, gears, 0, 0) };
        car = RaceCarFactory.CreateCar(desc, isWetAsphalt: false, upgrades);
        Assert.Equal((4.4f, gears), (car.CarDesc.gearBox.finalDrive, car.CarDesc.gearBox.gears));

        upgrades = upgrades with { TuningParams = new TuningParams(0, [3], 0, 0) }; // one gear fewer is one shift fewer
        Assert.Equal(6, RaceCarFactory.CreateCar(desc, isWetAsphalt: false, upgrades).NumGears);
    }

    [Fact]
    public void ARivalCanTradeTractionForPower()
    {
        var rival = new OpponentSettingsBalance { Torque = 30, Nitro = 50, GearsTuning = [3, 2], PowerTractionBalanceTuning = 0.5f };
        var tuning = new CarPowerTractionTuningBalance { PowerMaxChange = 0.2f, TractionMaxChange = 0.1f };

        var upgrades = RaceCarUpgradeParams.Create(tuning, rival);
        Assert.Equal((30, 50, 3, 1), (upgrades.EngineUpgrade, upgrades.NitroTorque, upgrades.NitroDuration, upgrades.NitroAttempts));
        // The setting of 0.5 scales both limits with opposite signs: 0.5 × 0.2 = 0.1 for power and
        // -0.5 × 0.1 = -0.05 for traction.
        Assert.Equal((0.1f, -0.05f), (upgrades.TuningParams.PowerBalanceTuningValue, upgrades.TuningParams.TractionBalanceTuningValue));
        // Opponent settings without nitro must yield no attempts, and the tuning balance may be
        // null.
        Assert.Equal(0, RaceCarUpgradeParams.Create(null, new OpponentSettingsBalance()).NitroAttempts);
    }

    [Fact]
    public void UpgradesAreReadableInALog() => Assert.Contains("\"NitroTorque\":42.0,", RaceCarUpgradeParams.DefaultNitro.ToString());

    [Fact]
    public void TwoCarsOfOneDescriptionAreEqualAndDifferencesAreListed()
    {
        var (car, twin) = (TestCars.Build(), TestCars.Build());
        var state = CarState.Create(car);
        Assert.Equal(state, CarState.Create(twin));
        Assert.Equal("", state.Diff(CarState.Create(twin)));

        twin.Rpm = 5000;
        // 5000 rpm is 5000 × 2π / 60 ≈ 523.6 rad/s. The anchors allow just one line, so engine
        // speed must be the sole difference reported.
        Assert.Matches(@"^State 'car:m_wEngine': .+ != 523\.\d+\n$", state.Diff(CarState.Create(twin)));
        state.Apply(twin);
        Assert.Equal(state, CarState.Create(twin));
        // A snapshot that is one element shorter must count as different.
        Assert.NotEqual(state, new CarState(state.State[..^1]));
    }

    [Fact]
    public void AStalledEngineRestarts()
    {
        var car = TestCars.Build();
        car.PhysCar.ShutdownEngine();
        car.StartEngine();
        // Starting takes simulated time, so the engine is checked after 100 updates, by which the
        // starter must be off again.
        for (int i = 0; i < 100; i++) Simulator.Instance.Update(car);
        Assert.True(car.IsEngineWorks);
        Assert.Equal(0, car.PhysCar.starter);
    }

    /// <summary>
    /// The window is 400 rpm wide in both rows. It begins at the current speed, unless that would
    /// lift its upper end above 7500: from 7800 it is moved down to 7100 to 7500.
    /// </summary>
    [Theory]
    [InlineData(3000, 3000, 3400)]
    [InlineData(7800, 7100, 7500)]
    public void ALaunchStartsAtTheCurrentEngineSpeed(float rpm, float from, float to)
    {
        var car = TestCars.Build();
        car.Rpm = rpm;
        car.StartAcceleration();
        Assert.Equal((from, to), (MathF.Round(car.PhysCar.standingStartRPMDown), MathF.Round(car.PhysCar.standingStartRPMUp)));
    }

    /// <summary>
    /// One tick late is forgiven, but the allowance is not deducted beyond that: two ticks count in
    /// full, 2 × 0.02 = 0.04 s.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0)] // The automatic start.
    [InlineData(2, 0.040000003f)]
    public void OnlyMoreThanOneTickCountsAsADelay(long ticks, float seconds)
    {
        var stats = new CarRaceStats(TestCars.Build());
        stats.SetStartTick(251);
        stats.StartCar(251 + ticks);
        Assert.Equal(seconds, stats.StartDelay);
    }

    [Fact]
    public void StatisticsCoverTheWholeRace()
    {
        var car = TestCars.Build();
        var race = new HeadlessRace(402.336f, isBurnout: false, car).Run().Logic;
        var stats = race.GetRaceStats(car);

        float finish = race.GetFinishedTime(car);
        Assert.InRange(stats.Time60, 1.5f, 8);
        Assert.InRange(stats.Time100, stats.Time60 + 1, finish);
        Assert.InRange(stats.GetDistanceTime(Distance.Distance18), stats.Time60, stats.GetDistanceTime(Distance.Distance14));
        // A distance for which this run recorded no time reads as -1, so callers must not take the
        // value for a time unchecked.
        Assert.Equal(-1, stats.GetDistanceTime(Distance.Distance12));
        Assert.All(stats.Shifts, grade => Assert.Equal(Grade.PERFECT, grade));
        Assert.Equal(0, stats.OverrevTime);

        var details = stats.ToPlayerRaceResultDetails("bot", finish, "car-1");
        // As the shifts were all graded PERFECT above, the perfect count must equal the total.
        Assert.Equal((stats.Shifts.Count, stats.Shifts.Count, true), (details.ShiftsCount, details.PerfectShifts, details.IsBot));
    }
}
