using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Net.Packets;
using QVX.Race;

namespace QVX.Tests.Logic;

/// <summary>Whole races, from the first tick to the finish.</summary>
public class RaceRunTests
{
    private const float QuarterMile = 402.336f;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheSameRaceAlwaysHasTheSameResult(bool isBurnout) =>
        Assert.Equal(BotRace(isBurnout).Run().Hash, BotRace(isBurnout).Run().Hash);

    [Theory]
    [InlineData(200)] // while holding the engine speed
    [InlineData(330)]
    [InlineData(500)]
    public void ARaceRestoredHalfwayEndsTheSame(long tick) =>
        Assert.Equal(BotRace(isBurnout: false).Run().Hash, BotRace(isBurnout: false).Run(tick).SimulateAndRestore(ticks: 30).Run().Hash);

    [Fact]
    public void ARecordedRaceCanBeReplayedWithTheSameTime()
    {
        var race = BotRace(isBurnout: true);
        race.Run();
        var recorded = race.Logic.GetRaceStats(race.Logic.GetCar(0)).ToCarRaceDetails();
        Assert.Equal(500 + 250, recorded.StartAccelerations!.Count - 1); // in the burnout and on the line, plus one for the start tick

        var car = TestCars.Build();
        var track = new TrackSettings(IsBurnout: true, IsWetAsphalt: false, QuarterMile);
        float time = DragRaceLogic.RunRace(car, track, recorded);
        Assert.Equal(race.Logic.GetFinishedTime(race.Logic.GetCar(0)), time);
        Assert.Equal(time, DragRaceLogic.RunRace(car, track, recorded)); // the car can be used again
    }

    [Fact]
    public void AShiftAndNitroAtTheSameTickAreBothReplayed()
    {
        var car = TestCars.Build();
        var race = DragRaceLogic.CreateRaceForCar(car, enableAI: false, QuarterMile, isBurnout: false, isWetAsphalt: false);
        for (long tick = 1; !race.IsRaceEnded; tick++)
        {
            race.FixedUpdate(tick);
            if (tick != race.AutoStartTick + 100) continue;
            race.ApplyControl(car, CarControl.GearUp, tick);
            race.ApplyControl(car, CarControl.Nitro, tick);
        }
        var recorded = race.GetRaceStats(car).ToCarRaceDetails();
        Assert.Equal(race.GetFinishedTime(car), DragRaceLogic.RunRace(TestCars.Build(), new(false, false, QuarterMile), recorded));
    }

    [Fact]
    public void ACarThatHasFinishedAMileCanRaceAgain()
    {
        var car = TestCars.Build();
        var first = new OneCarRaceSimulation().RunRace(car, Distance.Distance1, false, false);
        Assert.InRange(first, 25, 50);
        Assert.Equal(first, new OneCarRaceSimulation().RunRace(car, Distance.Distance1, false, false));
    }

    [Fact]
    public void RacesBetweenDifferentBotsAllocateNothing()
    {
        var other = TestCars.Describe();
        other.CarDesc.gearBox.gears = [3, 2, 1.4f, 1];
        var race = new HeadlessRace(QuarterMile, false, TestCars.Build(), RaceCarFactory.CreateCar(other, false, RaceCarUpgradeParams.Empty));
        race.Run(400);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) race.Logic.ProcessAI(race.Tick);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void ForgedInputsOfAReplayAreLimitedToWhatADriverCanDo()
    {
        var track = new TrackSettings(false, false, QuarterMile);
        float honest = Replay(InputLimits.MaxBurnout.RawValue, 1L << 32);
        Assert.Equal(honest, Replay(long.MaxValue, long.MaxValue));

        float Replay(long burnout, long pedal) => DragRaceLogic.RunRace(TestCars.Build(), track,
            new CarRaceDetails([new RaceAction(-9, (int)CarControl.Start)], [.. Enumerable.Range(-250, 250).Select(tick => new StartAcceleration(tick, pedal))], burnout));
    }

    [Fact]
    public void GoodShiftsAreFasterThanTheLimiter()
    {
        float good = Drive((car, points) => car.Rpm >= points[car.PhysCar.gear] - 375);
        float late = Drive((car, _) => car.Rpm >= car.EngineRevLimiter);
        float never = Drive((_, _) => false);

        Assert.True(good < late, $"{good} s at the best revs, {late} s at the limiter");
        Assert.True(late < never);
    }

    [Fact]
    public void AGoodLaunchIsFasterThanOneFromIdle()
    {
        var car = TestCars.Build();
        var points = new float[car.CarDesc.gearBox.gears.Length];
        CarCalculator.OptimalLaunchAndShiftPointsRpm(car, car.EngineRevLimiter, points);

        float good = Drive((c, p) => c.Rpm >= p[c.PhysCar.gear] - 375, launchRpm: points[0]);
        float idle = Drive((c, p) => c.Rpm >= p[c.PhysCar.gear] - 375);

        Assert.True(good < idle, $"{good} s from {points[0]} rpm, {idle} s from idle");
    }

    [Fact]
    public void ARaceWithoutAnOpponentEnds() =>
        Assert.InRange(new OneCarRaceSimulation().RunRace(TestCars.Build(), Distance.Distance14, false, false), 5, 20);

    private static float Drive(Func<CommonCar, float[], bool> shifts, float launchRpm = 0)
    {
        var car = TestCars.Build(RaceCarUpgradeParams.Empty);
        var race = DragRaceLogic.CreateRaceForCar(car, enableAI: false, QuarterMile, isBurnout: false, isWetAsphalt: false);
        var points = new float[car.CarDesc.gearBox.gears.Length];
        CarCalculator.OptimalLaunchAndShiftPointsRpm(car, car.EngineRevLimiter, points);
        for (long tick = 1; !race.IsRaceEnded && tick < 5000; tick++)
        {
            if (race.IsSyncRmpStarted(tick)) car.Accelerate = car.Rpm < launchRpm ? 1 : 0;
            race.FixedUpdate(tick);
            if (race.IsAutoStarted(tick) && shifts(car, points)) race.ApplyControl(car, CarControl.GearUp, tick);
        }
        return race.GetFinishedTime(car);
    }

    private static HeadlessRace BotRace(bool isBurnout) => new(QuarterMile, isBurnout, TestCars.Build(), TestCars.Build(RaceCarUpgradeParams.Empty));
}
