using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;
using Vyro.Common;
using Vyro.Internal;

namespace QVX.Race;

public sealed partial class DragRaceLogic
{
    /// <summary>The shift is graded even when the gearbox refuses it.</summary>
    public bool GearUp(CommonCar car)
    {
        Entry(car).Stats.GearUp();
        return car.GearUpEngine();
    }

    public bool ActivateNitro(CommonCar car)
    {
        if (!car.ActivateNitro()) return false;
        Entry(car).Stats.ActivateNitro();
        return true;
    }

    /// <summary>The grip that the burnout has won; the tyres get it when the car moves to the start.</summary>
    public void ApplyBurnout(CommonCar? car, Fix64 value)
    {
        if (car is not null) Entry(car).Stats.SetBurnout(value);
    }

    public void ApplyStartAccel(CommonCar? car, Fix64 value)
    {
        if (car is not null) Entry(car).Stats.SetStartAccel(value);
    }

    /// <summary>Before the start tick this is a false start. False when the car has started in either way.</summary>
    public bool StartCar(CommonCar car, long tick)
    {
        if (car.IsStarted || car.IsFalseStart) return false;
        if (!IsStarted(tick))
        {
            car.FalseStarted();
            return true;
        }

        car.StartCar();
        car.StartAcceleration();
        var accelerator = car.PhysCar.Engine.Accelerator;
        Log.Debug($"Car {GetCarIndex(car)} started at {tick} Rpm:{car.Rpm} AccelVal:{accelerator.Value} EngineMultiplier:{accelerator.EngineMultiplier}, " +
            $"StandingStartRpm: {car.PhysCar.standingStartRPMDown} / {car.PhysCar.standingStartRPMUp}");
        Entry(car).Stats.StartCar(tick);
        Entry(car).LaunchedTick = tick;
        return true;
    }

    /// <summary>A control that the race does not know does nothing and counts as done.</summary>
    public bool ApplyControl(CommonCar car, CarControl control, long tick)
    {
        Entry(car).History.RememberControl(tick, control);
        return control switch
        {
            CarControl.GearUp => GearUp(car),
            CarControl.Nitro => ActivateNitro(car),
            CarControl.Start => StartCar(car, tick),
            _ => true,
        };
    }

    /// <summary>One tick of one car.</summary>
    public void CarSimulation(CommonCar car, long tick)
    {
        DebugLog.Tick = tick;
        _actions.ProcessCarActions(car, tick);
        if (car.IsEngineWorks) Drive(car, tick);

        if (IsShakingSimulated(tick)) Simulator.Instance.Update(car, CalculateShakingGravity(car, (Fix64)(tick - PrepareTick)));
        else Simulator.Instance.Update(car);
    }

    /// <summary>A revving engine rocks the standing car from side to side.</summary>
    /// <param name="ticks">Since the race was prepared.</param>
    public static Fix64Vector3 CalculateShakingGravity(CommonCar car, Fix64 ticks)
    {
        var sideways = FConst.F3 * Fix64.Sin(FConst.F0_5 * ticks) * car.PhysCar.Engine.Accelerator.PedalInput;
        return new Fix64Vector3(PhysicsConstants.Gravity.X, PhysicsConstants.Gravity.Y, sideways);
    }

    public void CarsSimulation(long tick)
    {
        foreach (var car in _cars) CarSimulation(car, tick);
    }

    private void Drive(CommonCar car, long tick)
    {
        if (IsAutoStarted(tick) && !car.IsStarted) StartCar(car, tick);
        KeepFullThrottle(car);
    }

    /// <summary>Once under way a driver only shifts and fires the nitro; the gearbox lifts the throttle for a shift, and no more.</summary>
    private static void KeepFullThrottle(CommonCar car)
    {
        var physics = car.PhysCar;
        if (car.IsStarted && !car.IsShifting && !physics.useTC && physics.gear >= 1 && physics.brake == 0)
            physics.Engine.Accelerator.InputRawValue(Fix64.ONE);
    }
}
