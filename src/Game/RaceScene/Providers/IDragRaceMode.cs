using FixMath;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;

namespace QVX.Race;

/// <summary>
/// The running race as the objects in its scene see it: its state in every frame, and the player's actions. It makes no difference to them
/// whether the device or a server runs it.
/// </summary>
public interface IDragRaceMode
{
    IMainLoop Loop { get; }
    DragRaceLogic Logic { get; }
    IReadOnlyList<CarBuilder.CarData> Cars { get; }

    CarBuilder.CarData? PlayerCar { get; }
    CarBuilder.CarData? OpponentCar { get; }

    bool IsWetAsphalt { get; }
    bool IsBurnout { get; }

    /// <summary>Metres.</summary>
    float Distance { get; }

    /// <summary>Seconds; 0 until the car has finished.</summary>
    float PlayerFinishedTime { get; }
    float OpponentFinishedTime { get; }

    /// <summary>Whether the player's car has crossed the line as seen here. A server reports its time about half a second later.</summary>
    bool PlayerIsFinished { get; }

    /// <summary>Empty if there is no such car.</summary>
    CarRaceStats PlayerRaceStats { get; }
    CarRaceStats OpponentRaceStats { get; }

    // The phases, each true from its tick on. They come in the order prepared, burnouted, moved, started, auto start.

    bool RaceIsStarted { get; }
    bool RaceIsFinished { get; }

    /// <summary>Whether the burnout is over; always false in a race without one.</summary>
    bool RaceIsBurnouted { get; }

    /// <summary>Whether the cars stand on the start line.</summary>
    bool RaceIsMovedToStart { get; }
    bool RaceIsAutoStart { get; }

    /// <summary>Whether the player has touched the accelerator, which sets the times of all phases.</summary>
    bool RaceIsPrepared { get; }

    /// <summary>Seconds since the start.</summary>
    float RaceTime { get; }

    /// <summary>Seconds; meaningless before the race is prepared.</summary>
    float TimeToStart { get; }

    void Setup(float distance, Surface surface, bool isBurnout, CarLightsSetter? carLightsSetter, CarUnderglowLightProbesApplier? carUnderglowLightProbesApplier);

    /// <summary>Starts a race between the given cars.</summary>
    /// <param name="onStart">
    /// Called once, on the game's thread, when the cars are in place and the race's parameters are final: metres, wet asphalt,
    /// burnout.
    /// </param>
    void StartDebug(RaceClient.CarParams playerCar, RaceClient.CarParams opponentCar, Action<float, bool, bool> onStart);

    /// <summary>Starts a race whose cars and parameters come from a server.</summary>
    /// <inheritdoc cref="StartDebug"/>
    void Start(Action<float, bool, bool> onStart);

    void Stop();

    /// <summary>Starts the phases of the race when the player first touches the accelerator; later calls do nothing.</summary>
    void ActivateGame();
    void ActivateNitro();
    void GearUp();

    /// <summary>Applies the grip that the player's burnout has earned; called once.</summary>
    void ApplyBurnout(Fix64 value);

    /// <summary>Reports the position of the player's accelerator; called in every frame of the burnout.</summary>
    void ApplyBurnoutAccel(Fix64 value);

    /// <summary>Launches the player's car now; before the start that is a false start.</summary>
    void StartCar();
}
