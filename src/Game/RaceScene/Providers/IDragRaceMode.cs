using FixMath;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;

namespace QVX.Race;

/// <summary>
/// The running race as everything in its scene sees it: facts to read in every frame, and what the player does. Who drives
/// it, the device or a server, makes no difference to them.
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

    /// <summary>Empty for a car that is not there.</summary>
    CarRaceStats PlayerRaceStats { get; }
    CarRaceStats OpponentRaceStats { get; }

    // The phases, each true from its tick on. They come in the order prepared, burnouted, moved, started, auto start.

    bool RaceIsStarted { get; }
    bool RaceIsFinished { get; }

    /// <summary>The burnout is over. Never in a race without one.</summary>
    bool RaceIsBurnouted { get; }

    /// <summary>The cars stand on the line.</summary>
    bool RaceIsMovedToStart { get; }
    bool RaceIsAutoStart { get; }

    /// <summary>The player has touched the accelerator, and the phases are set.</summary>
    bool RaceIsPrepared { get; }

    /// <summary>Seconds since the start.</summary>
    float RaceTime { get; }

    /// <summary>Seconds; meaningless before the race is prepared.</summary>
    float TimeToStart { get; }

    void Setup(float distance, Surface surface, bool isBurnout, CarLightsSetter? carLightsSetter, CarUnderglowLightProbesApplier? carUnderglowLightProbesApplier);

    /// <summary>A race between cars that the scene names.</summary>
    /// <param name="onStart">
    /// Called once, on the game's thread, when the cars stand and the race's parameters are final: metres, wet asphalt,
    /// burnout.
    /// </param>
    void StartDebug(RaceClient.CarParams playerCar, RaceClient.CarParams opponentCar, Action<float, bool, bool> onStart);

    /// <summary>A race whose cars and parameters come from a server.</summary>
    /// <inheritdoc cref="StartDebug"/>
    void Start(Action<float, bool, bool> onStart);

    void Stop();

    /// <summary>The player touches the accelerator. Only the first time counts.</summary>
    void ActivateGame();
    void ActivateNitro();
    void GearUp();

    /// <summary>The grip that the player's burnout has won; once.</summary>
    void ApplyBurnout(Fix64 value);

    /// <summary>The player's pedal, in every frame of the burnout.</summary>
    void ApplyBurnoutAccel(Fix64 value);

    /// <summary>Launches the player's car now; before the start that is a false start.</summary>
    void StartCar();
}
