using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using Vyro.Internal;
using CarState = QVX.Net.Packets.CarState;

namespace QVX.Race;

/// <summary>
/// Simulates a burnout again from the recorded throttle to find out how hot the tyres
/// became. The server therefore does not have to trust the client.
/// </summary>
public static class BurnoutReplay
{
    /// <summary>The final drive and the first gear's ratio during a burnout.</summary>
    public const float FinalDrive = 5;

    /// <summary>
    /// The engine's parameters for players who tap the pedal. It is then either up or down, so the engine must respond more softly.
    /// </summary>
    public const float TapInertia = 1.4f, TapBrakeTorque = .06f;

    /// <summary>
    /// The grip gained with the hottest tyres. More would hardly make the cars
    /// faster, and the last seconds of a burnout would be useless.
    /// </summary>
    public const float MaxGrip = .2f;

    /// <summary>Players who tap the pedal get a wider zone and slightly more grip.</summary>
    public const float TapZone = 2, TapGrip = 1.05f;

    /// <summary>The size of the zone as a share of the tachometer, with hot and with cold tyres.</summary>
    public const float MinZone = .01f, MaxZone = .1f;

    /// <summary>The duration of a burnout in ticks, which is also the score for staying in the zone all the time.</summary>
    public static readonly int Ticks = RaceTiming.BurnoutTicks;

    /// <summary>Tolerance for the heat, because a player's frames are less regular than ticks, and their inputs may arrive late.</summary>
    private const float Leeway = .1f;

    /// <summary>How far the heat here may be behind the player's before their revs count as too high.</summary>
    private const float ZoneLeeway = .15f;

    /// <summary>
    /// Revs by which the simulated engine approaches the zone in a tick, as the player's did. Otherwise, small differences in the throttle's timing would
    /// add up: in a weak car, the wheels spin in one simulation and grip in the other. This is too little to keep an engine at full throttle in the zone.
    /// </summary>
    private const float Correction = 40;

    /// <summary>Limits the grip that a client claims to what the recorded throttle can have earned.</summary>
    /// <param name="car">A car on the start line. It is in the same state again afterwards.</param>
    /// <param name="throttle">Raw values, one for each of the <see cref="Ticks"/>.</param>
    public static Fix64 LimitGrip(CommonCar car, long[] throttle, Fix64 claimed)
    {
        if (claimed <= Fix64.Zero) return Fix64.Zero;
        // Only the client knows whether its player taps the pedal or holds it. Each simulation takes a tenth of
        // a second, so the second one only runs if the first does not confirm the claim.
        var tapped = (Fix64)(TapGrip * GetMaxGrip(isTapped: true));
        return claimed <= tapped ? claimed : Fix64.Min(claimed, Fix64.Max(tapped, (Fix64)GetMaxGrip(isTapped: false)));

        float GetMaxGrip(bool isTapped)
        {
            var heat = GetHeat(car, tick => throttle[tick], isTapped);
            return heat > 0 ? MaxGrip * Math.Min(1, heat + Leeway) : 0;
        }
    }

    /// <summary>Limits the grip that is claimed in a recorded race.</summary>
    public static long LimitGrip(CommonCar car, CarRaceDetails race)
    {
        var throttle = new long[Ticks];
        var first = -(Ticks + RaceTiming.MoveToStartTicks + RaceTiming.StartTicks);
        foreach (var sample in race.StartAccelerations ?? [])
        {
            if (sample.Tick >= first && sample.Tick < first + Ticks) throttle[sample.Tick - first] = InputLimits.Pedal(sample.RawAcceleratorValue);
        }
        return LimitGrip(car, throttle, Fix64.FromRaw(race.Burnout)).RawValue;
    }

    /// <summary>Returns the heat of the tyres after the burnout, from 0 to 1.</summary>
    /// <param name="throttle">Returns the raw value for a tick. It may read the car's state.</param>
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
            var (top, bottom) = (zone.GetTop(heat), zone.GetTop(heat) - zone.GetWidth(heat));
            // The player's zone may be higher than the one here: it rises with the heat, which is behind theirs if their inputs arrived late.
            if (car.Rpm >= bottom && car.Rpm < zone.GetTop(Math.Min(1, heat + ZoneLeeway))) score++;
            car.Rpm += Math.Clamp(Math.Clamp(car.Rpm, bottom, top) - car.Rpm, -Correction, Correction);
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

    /// <summary>Returns the clutch position, which engages gradually above the launch revs. Only this drives the wheels.</summary>
    public static float GetClutch(float rpm, float launch, float limiter) => 1 - Math.Clamp((rpm - launch) / (limiter - launch), 0, 1);
}
