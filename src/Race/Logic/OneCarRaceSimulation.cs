using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Utilities;

namespace QVX.Race;

/// <summary>Measures how fast the standard driver is with a car.</summary>
public sealed class OneCarRaceSimulation
{
    /// <summary>The last race run.</summary>
    public DragRaceLogic? Logic { get; private set; }

    /// <returns>The finish time in seconds, or 0 if the car did not finish within two minutes.</returns>
    public float RunRace(CommonCar car, Distance distance, bool isBurnout, bool isWetAsphalt)
    {
        Logic = DragRaceLogic.CreateRaceForCar(car, enableAI: true, distance.ToValue(), isBurnout, isWetAsphalt);
        return Logic.RunCar(car);
    }
}
