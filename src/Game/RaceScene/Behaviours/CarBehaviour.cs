using QVX.Customizer;
using QVX.Race;

namespace QVX;

/// <summary>Makes one car act on its own for a phase of the race, and puts everything back at its end.</summary>
public abstract class CarBehaviour(DragRace dragRace, CarBuilder.CarData car)
{
    protected IDragRaceMode DragRaceProvider { get; } = dragRace.DragRaceProvider;
    protected RaceSettings Settings { get; } = dragRace.RaceSettings!;
    protected CarBuilder.CarData Car { get; } = car;

    /// <summary>Once a frame.</summary>
    /// <returns>Whether it is done for good.</returns>
    public abstract bool Update();
}
