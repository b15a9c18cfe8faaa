using QVX.Customizer;
using QVX.Net;
using Vantra;

namespace QVX.Race;

/// <summary>What a race needs from the rest of the game. Each service does nothing until its owner replaces it with the real one.</summary>
public sealed class RaceDependencies
{
    public static RaceDependencies Current => GameLoop.Current.Part<RaceDependencies>();

    public IRaceSound Sound { get; set; } = new SilentRaceSound();
    public IRaceExit Exit { get; set; } = new NoExit();

    /// <summary>Settings for the next race scene; null for a scene that is opened directly, which has its own.</summary>
    public RaceSettings? NextRace { get; set; }

    /// <summary>Handles the end of the next race; if null, <see cref="Exit"/> does.</summary>
    public IRaceExit? NextExit { get; set; }

    /// <summary>Clock and network of online races.</summary>
    public NetEnvironment Network { get; set; } = NetEnvironment.Default;

    /// <summary>Server of the next race; null for a race on this device.</summary>
    public DragRaceProvider? NextServer { get; set; }
}

/// <summary>Plays the sounds of a race.</summary>
public interface IRaceSound
{
    void SelectWeather(bool isWet);

    /// <summary>Starts the engines, and tells the sound sources along the road which cars to follow.</summary>
    void StartCars(CarBuilder.CarData player, CarBuilder.CarData? opponent);

    /// <summary>Plays a beat of the countdown; the last one is the start signal.</summary>
    void PlayCount(bool isStart);
    void PlayGearSound(Grade grade);
    void PlayWinLose(bool isWin);

    /// <summary>Stops the sounds of the race's surroundings, and returns to the music of the menus.</summary>
    void StopEnvironment();
}

public sealed class SilentRaceSound : IRaceSound
{
    public void SelectWeather(bool isWet) { }
    public void StartCars(CarBuilder.CarData player, CarBuilder.CarData? opponent) { }
    public void PlayCount(bool isStart) { }
    public void PlayGearSound(Grade grade) { }
    public void PlayWinLose(bool isWin) { }
    public void StopEnvironment() { }
}

/// <summary>Connects a race with the rest of the game: takes its result, and leads the player back.</summary>
public interface IRaceExit
{
    /// <summary>Called when the player first touches the throttle.</summary>
    void BeginRace() { }

    /// <summary>Called when the cars have finished. Returns the official outcome.</summary>
    Task<bool> ConfirmResult(DragRace race, bool isWin) => Task.FromResult(isWin);

    /// <summary>Called when the outcome is known and the instruments are closed.</summary>
    void ShowResult(DragRace race);

    /// <summary>Leaves the race before its end.</summary>
    void Leave();

    /// <summary>Called when the race is over, in whatever way it ended.</summary>
    void End() { }
}

/// <summary>For scenes that are opened directly: the race stays where it is.</summary>
public sealed class NoExit : IRaceExit
{
    public void ShowResult(DragRace race) { }
    public void Leave() { }
}
