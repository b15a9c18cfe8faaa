using QVX.Race;

namespace Vyro;

/// <summary>Shortcuts to the manoeuvres of a race, for a car in a scene.</summary>
public static class VyroExtensions
{
    public static void StartEngine(this VYROCar car) => car.CommonCar.StartEngine();
    public static void StopEngine(this VYROCar car) => car.CommonCar.StopEngine();
    public static void StartAcceleration(this VYROCar car) => car.CommonCar.StartAcceleration();
    public static void StopAcceleration(this VYROCar car) => car.CommonCar.StopAcceleration(gear: 0);
    public static void GearUpEngine(this VYROCar car) => car.CommonCar.GearUpEngine();
    public static void StartBurnout(this VYROCar car) => car.CommonCar.StartBurnout();
    public static void StopBurnout(this VYROCar car) => car.CommonCar.StopBurnout();

    /// <summary>Whether only the front wheels drive the car.</summary>
    public static bool IsForwardGearType(this VYROCar car) => car.GearType == GearType.GEAR_FWD;
}
