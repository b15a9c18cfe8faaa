using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Race;
using Vyro.Internal;

namespace QVX.Tests;

public class BurnoutReplayTests
{
    /// <summary>This car's engine can only just spin its wheels, so the smallest difference in the throttle decides whether they do.</summary>
    [Fact]
    public void AWeakCarKeepsItsGripIfTheThrottleArrivesUnevenly()
    {
        var (car, throttle, ticksInZone, pedal) = (Build(), new long[BurnoutReplay.Ticks], 0, 0f);
        var (launch, limiter) = (car.StandingStartRpmUp, car.EngineRevLimiter);
        var zone = new BurnoutZone(launch, limiter, RevScale.GetEnd(limiter), BurnoutReplay.MinZone, BurnoutReplay.MaxZone);
        car.StartEngine();
        car.StartBurnout();
        car.SetBurnoutMaterial();
        car.PhysCar.finaldrive = BurnoutReplay.FinalDrive;
        car.PhysCar.SetGearRatio(1, BurnoutReplay.FinalDrive);
        for (var tick = 0; tick < BurnoutReplay.Ticks; tick++)
        {
            var heat = (float)ticksInZone / BurnoutReplay.Ticks;
            var grade = StatisticsUtils.CalculateRpmGrade(car.Rpm, zone.GetTop(heat), zone.GetWidth(heat));
            if (grade == Grade.PERFECT) ticksInZone++;
            if (tick % 6 == 0) pedal = grade switch { Grade.OVERREV => 0, Grade.PERFECT => .7f, _ => 1 };
            car.Accelerate = pedal;
            Simulator.Instance.Update(car);
            car.Clutch = BurnoutReplay.GetClutch(car.Rpm, launch, limiter);
            throttle[tick] = car.PhysCar.Engine.Accelerator.Value.RawValue;
        }
        var reached = (float)ticksInZone / BurnoutReplay.Ticks;
        Assert.InRange(reached, .5f, 1);

        long[] received = [.. throttle.Select((_, tick) => throttle[Math.Max(0, tick - tick % 4 - 2)])];
        var shown = (Fix64)(reached * BurnoutReplay.MaxGrip);
        Assert.Equal(shown, BurnoutReplay.LimitGrip(Build(), received, shown));

        CommonCar Build() => RaceCarFactory.CreateCar(Session.TestContent.Cars["pomlo_tik"], isWetAsphalt: false, RaceCarUpgradeParams.DefaultNitro);
    }
}
