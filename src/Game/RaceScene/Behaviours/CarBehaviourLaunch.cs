using QVX.Customizer;
using QVX.Race;
using Vantra;

namespace QVX;

/// <summary>Reduces the tyre smoke at the launch: the thick smoke of a burnout would hide the car from the camera behind it.</summary>
public sealed class CarBehaviourLaunch(DragRace dragRace, CarBuilder.CarData car) : CarBehaviour(dragRace, car)
{
    private const float SmokeDensity = .3f, TailShare = .15f;

    public override bool Update()
    {
        if (!DragRaceProvider.RaceIsMovedToStart) return false;
        foreach (var wheel in Car.Geometry!.Wheels)
        {
            if (wheel.Locator.Object.GetBelow<ControlSmoke>(includeInactive: true) is not { } smoke) continue;
            smoke.SetDensity(SmokeDensity);
            smoke.SmokeTail.RateMultiplier = TailShare;
        }
        return true;
    }
}
