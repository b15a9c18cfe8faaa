using FixMath;
using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;
using Vyro.Common;
using Vyro.Internal;

namespace QVX.Race;

public sealed partial class DragRaceLogic
{
    /// <summary>Shifts up. The shift is graded even if the gearbox refuses it.</summary>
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

    /// <summary>Stores the grip earned in the burnout. The tyres get it when the car moves to the start.</summary>
    public void ApplyBurnout(CommonCar? car, Fix64 value)
    {
        if (car is not null) Entry(car).Stats.SetBurnout(value);
    }

    public void ApplyStartAccel(CommonCar? car, Fix64 value)
    {
        if (car is not null) Entry(car).Stats.SetStartAccel(value);
    }

    /// <summary>
    /// Launches the car. Before the start tick, this is a false start. Returns false if the car has already started in either way.
    /// </summary>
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

    /// <summary>
    /// Applies a control. Unknown controls do nothing and return true. A car that has finished ignores all of them: a shift would
    /// accelerate it again.
    /// </summary>
    public bool ApplyControl(CommonCar car, CarControl control, long tick)
    {
        if (CarIsFinished(car)) return false;
        Entry(car).History.RecordControl(tick, control);
        return control switch
        {
            CarControl.GearUp => GearUp(car),
            CarControl.Nitro => ActivateNitro(car),
            CarControl.Start => StartCar(car, tick),
            _ => true,
        };
    }

    /// <summary>Simulates one tick of one car.</summary>
    public void CarSimulation(CommonCar car, long tick)
    {
        DebugLog.Tick = tick;
        _actions.ProcessCarActions(car, tick);
        if (car.IsEngineWorks) Drive(car, tick);

        if (IsShakingSimulated(tick)) Simulator.Instance.Update(car, CalculateShakingGravity(car, (Fix64)(tick - PrepareTick)));
        else Simulator.Instance.Update(car);
    }

    /// <summary>Returns gravity with a sideways component, by which a revving engine shakes the standing car.</summary>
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

    /// <summary>
    /// Keeps the pedal down after the launch. A driver then only shifts and uses nitro; the throttle is lifted only during a shift.
    /// </summary>
    private static void KeepFullThrottle(CommonCar car)
    {
        var physics = car.PhysCar;
        if (car.IsStarted && !car.IsShifting && !physics.useTC && physics.gear >= 1 && physics.brake == 0)
            physics.Engine.Accelerator.InputRawValue(Fix64.ONE);
    }
}
