using QVX.Customizer;
using QVX.Race;

namespace QVX;

/// <summary>Controls one car during a phase of the race, and restores its state at the end.</summary>
public abstract class CarBehaviour(DragRace dragRace, CarBuilder.CarData car)
{
    protected IDragRaceMode DragRaceProvider { get; } = dragRace.DragRaceProvider;
    protected RaceSettings Settings { get; } = dragRace.RaceSettings!;
    protected CarBuilder.CarData Car { get; } = car;

    /// <summary>Once a frame.</summary>
    /// <returns>Whether it is done for good.</returns>
    public abstract bool Update();
}
