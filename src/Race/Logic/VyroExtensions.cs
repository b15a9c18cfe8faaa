using Plugins.Vyro.Common.Models;

namespace QVX.Race;

/// <summary>The manoeuvres of a drag race as fixed combinations of inputs.</summary>
public static class VyroExtensions
{
    /// <summary>Degrees by which a launching car may lift or turn.</summary>
    private const float MaxLaunchAngle = 5;

    /// <summary>Starts the engine with the clutch disengaged, while the brake holds the car.</summary>
    public static void StartEngine(this CommonCar car)
    {
        car.Accelerate = 0;
        car.AutoClutch = false;
        car.Clutch = 1;
        car.PhysCar.brake = 1;
        car.PhysCar.handBrake = 0;
        if (car.IsEngineWorks) return;
        car.PhysCar.ignition = true;
        car.PhysCar.starter = 1;
    }

    public static void StopEngine(this CommonCar car)
    {
        car.Accelerate = 0;
        car.AutoClutch = false;
        car.PhysCar.brake = 0;
        car.PhysCar.handBrake = 1;
        car.PhysCar.ignition = false;
    }

    /// <summary>Launches the car at the engine's current speed.</summary>
    public static void StartAcceleration(this CommonCar car)
    {
        car.StandingStartRpmDown = Math.Min(car.Rpm, car.EngineRevLimiter - 900);
        car.StandingStartRpmUp = Math.Min(car.Rpm + 400, car.EngineRevLimiter - 500);
        car.Accelerate = 1;
        car.AutoClutch = true;
        car.Clutch = 0;
        car.PhysCar.brake = 0;
        car.PhysCar.useTC = false;
        car.PhysCar.GetRigidBody().AlignToHorizon(MaxLaunchAngle);
    }

    public static void StopAcceleration(this CommonCar car, int gear)
    {
        car.PhysCar.gear = gear;
        car.Accelerate = 0;
        car.AutoClutch = false;
        car.Clutch = 1;
        car.PhysCar.handBrake = 1;
    }

    /// <summary>Shifts up. Returns false in the top gear and during a shift.</summary>
    public static bool GearUpEngine(this CommonCar car)
    {
        if (car.PhysCar.gear >= car.NumGears || car.IsShifting) return false;
        car.GearUp();
        return true;
    }

    public static void StartBurnout(this CommonCar car)
    {
        car.PhysCar.useTC = false;
        car.PhysCar.burnout = true;
    }

    public static void StopBurnout(this CommonCar car) => car.PhysCar.burnout = false;
}
