using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;
using QVX.Race;

namespace QVX.Content;

/// <summary>Lets a car settle on its springs and drive for five seconds. Some descriptions look valid, but make the car fall through the road.</summary>
internal static class Shakedown
{
    private const int Ticks = 250;
    private const float HalfMile = 804.672f;

    // The game's cars move up and down by less than 10 cm, and are faster than 15 m/s by then.
    private const float MostSpringTravel = 0.4f;
    private const float LeastSpeed = 5;
    private const float MostSpeed = 150;

    /// <returns>What went wrong; null for a car that drives.</returns>
    public static string? Drive(FullCarDesc description)
    {
        try
        {
            var car = RaceCarFactory.CreateCar(description, isWetAsphalt: false, default);
            if (!StaysOnRoad(car, 0)) return "does not stand on the road";

            var height = car.Position.Y;
            var race = DragRaceLogic.CreateRaceForCar(car, enableAI: true, HalfMile, isBurnout: false, isWetAsphalt: false);
            for (long tick = 1; tick <= race.StartTick + Ticks; tick++)
            {
                race.FixedUpdate(tick);
                if (!StaysOnRoad(car, height)) return $"leaves the road {race.GetRaceFixedTime(tick):0.0} s after the start";
            }
            var speed = car.PhysCar.GetRigidBody().velocity.X;
            return speed is > LeastSpeed and < MostSpeed ? null : $"has a speed of {speed:0.0} m/s after five seconds, which should be {LeastSpeed} to {MostSpeed}";
        }
        catch (Exception e) when (e is ArithmeticException or ArgumentException or IndexOutOfRangeException or InvalidOperationException)
        {
            return $"cannot drive ({e.Message})";
        }
    }

    private static bool StaysOnRoad(CommonCar car, float height) => Math.Abs(car.Position.Y - height) < MostSpringTravel;
}
