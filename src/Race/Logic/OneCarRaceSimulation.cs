using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Utilities;

namespace QVX.Race;

/// <summary>How fast the standard driver is with a car.</summary>
public sealed class OneCarRaceSimulation
{
    /// <summary>The last race run.</summary>
    public DragRaceLogic? Logic { get; private set; }

    /// <returns>The finish time in seconds, or 0 when the car did not arrive within two minutes.</returns>
    public float RunRace(CommonCar car, Distance distance, bool isBurnout, bool isWetAsphalt)
    {
        Logic = DragRaceLogic.CreateRaceForCar(car, enableAI: true, distance.ToValue(), isBurnout, isWetAsphalt);
        return Logic.RunCar(car);
    }
}
