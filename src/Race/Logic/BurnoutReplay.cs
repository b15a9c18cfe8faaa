using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using Vyro.Internal;
using CarState = QVX.Net.Packets.CarState;

namespace QVX.Race;

/// <summary>
/// Burns a car's tyres again from what its driver did with the throttle. How hot they became follows from that, so nobody needs to
/// believe it.
/// </summary>
public static class BurnoutReplay
{
    /// <summary>The wheels are driven so short while they spin.</summary>
    public const float FinalDrive = 5;

    /// <summary>A pedal that is only up or down needs an engine that answers more softly.</summary>
    public const float TapInertia = 1.4f, TapBrakeTorque = .06f;

    /// <summary>The grip that the hottest tyres have won. Beyond it our cars win next to nothing, and the last seconds of a burnout would be in vain.</summary>
    public const float MostGrip = .2f;

    /// <summary>Whoever taps finds a wider zone, and wins a little more.</summary>
    public const float TapZone = 2, TapGrip = 1.05f;

    /// <summary>Shares of the tachometer: with hot tyres and with cold ones.</summary>
    public const float MinZone = .01f, MaxZone = .1f;

    /// <summary>The ticks that a burnout lasts, and the score of one that never left the zone.</summary>
    public static readonly int Ticks = RaceTiming.BurnoutTicks;

    /// <summary>Of the heat: a player's pictures do not come as evenly as ticks do.</summary>
    private const float Leeway = .1f;

    /// <summary>What counts of the grip that a driver claims to have won.</summary>
    /// <param name="car">Stands on the line, and does so again afterwards.</param>
    /// <param name="throttle">Raw values, one for each of the <see cref="Ticks"/>.</param>
    public static Fix64 Limit(CommonCar car, long[] throttle, Fix64 claimed)
    {
        if (claimed <= Fix64.Zero) return Fix64.Zero;
        // Nobody but the player knows how he works his pedal. Either way takes a tenth of a second to burn, so the second one only where the
        // first is not enough.
        var tapped = (Fix64)(TapGrip * GetMost(isTapped: true));
        return claimed <= tapped ? claimed : Fix64.Min(claimed, Fix64.Max(tapped, (Fix64)GetMost(isTapped: false)));

        float GetMost(bool isTapped)
        {
            var heat = GetHeat(car, tick => throttle[tick], isTapped);
            return heat > 0 ? MostGrip * Math.Min(1, heat + Leeway) : 0;
        }
    }

    /// <summary>The driver's claim in a recorded race, as far as it counts.</summary>
    public static long Limit(CommonCar car, CarRaceDetails race)
    {
        var throttle = new long[Ticks];
        var first = -(Ticks + RaceTiming.MoveToStartTicks + RaceTiming.StartTicks);
        foreach (var sample in race.StartAccelerations ?? [])
        {
            if (sample.Tick >= first && sample.Tick < first + Ticks) throttle[sample.Tick - first] = InputLimits.Pedal(sample.RawAcceleratorValue);
        }
        return Limit(car, throttle, Fix64.FromRaw(race.Burnout)).RawValue;
    }

    /// <summary>0 to 1.</summary>
    /// <param name="throttle">A raw value for each tick. It may look at the car.</param>
    public static float GetHeat(CommonCar car, Func<int, long> throttle, bool isTapped)
    {
        var (before, physics, limiter) = (CarState.Create(car), car.PhysCar, car.EngineRevLimiter);
        var (launch, scale, size) = (car.StandingStartRpmUp, RevScale.GetEnd(limiter), isTapped ? TapZone : 1);
        var zone = new BurnoutZone(launch, limiter, scale, MinZone * size, MaxZone * size);
        var engine = car.CarDesc.engine;
        var (inertia, brakeTorque) = (engine.inertiaRatio, engine.brakeTorqueRatio);

        car.StartEngine();
        car.StartBurnout();
        car.SetBurnoutMaterial();
        if (isTapped) SetEngine(TapInertia, TapBrakeTorque);
        physics.finaldrive = FinalDrive;
        physics.SetGearRatio(1, FinalDrive);

        var (score, last) = (0, 0L);
        var accelerator = physics.Engine.Accelerator;
        for (var tick = 0; tick < Ticks; tick++)
        {
            accelerator.Value = Fix64.FromRaw(last);
            accelerator.InputRawValue(last = throttle(tick));
            Simulator.Instance.Update(car);
            car.Clutch = GetClutch(car.Rpm, launch, limiter);
            var heat = (float)score / Ticks;
            if (StatisticsUtils.CalculateRpmGrade(car.Rpm, zone.GetTop(heat), zone.GetWidth(heat)) == Grade.PERFECT) score++;
        }

        car.StopBurnout();
        car.RestoreSurfaceMaterial();
        if (isTapped) SetEngine(inertia, brakeTorque);
        before.Apply(car);
        physics.GetRigidBody().ClearFinish();
        car.ApplyCarDesc();
        return Math.Min(1, (float)score / Ticks);

        void SetEngine(float inertiaRatio, float brakeTorqueRatio)
        {
            (engine.inertiaRatio, engine.brakeTorqueRatio) = (inertiaRatio, brakeTorqueRatio);
            physics.Engine.Set(engine);
        }
    }

    /// <summary>Engaged more and more above the revs of a launch: this alone turns the wheels.</summary>
    public static float GetClutch(float rpm, float launch, float limiter) => 1 - Math.Clamp((rpm - launch) / (limiter - launch), 0, 1);
}
