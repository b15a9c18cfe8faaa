using QVX.Customizer;
using QVX.Net;
using Vantra;

namespace QVX.Race;

/// <summary>What a race asks of the rest of the game. Each neighbour is a quiet one until its owner puts the real one in.</summary>
public sealed class RaceNeighbours
{
    public static RaceNeighbours Current => GameLoop.Current.Part<RaceNeighbours>();

    public IRaceSound Sound { get; set; } = new SilentRace();
    public IRaceExit Exit { get; set; } = new NoExit();

    /// <summary>For the next race scene. One that was opened by itself races as it was authored.</summary>
    public RaceSettings? NextRace { get; set; }

    /// <summary>Where it leads to; without one to <see cref="Exit"/>.</summary>
    public IRaceExit? NextExit { get; set; }

    /// <summary>What races online reach their servers by.</summary>
    public NetEnvironment Network { get; set; } = NetEnvironment.Default;

    /// <summary>Who runs it; none for a race on this device.</summary>
    public DragRaceProvider? NextServer { get; set; }
}

/// <summary>What the race tells the sound.</summary>
public interface IRaceSound
{
    void SelectWeather(bool isWet);

    /// <summary>The engines start, and the places along the road learn whom to hear.</summary>
    void StartCars(CarBuilder.CarData player, CarBuilder.CarData? opponent);

    /// <summary>A beat of the count before the start; the last one is the start itself.</summary>
    void PlayCount(bool isStart);
    void PlayGearSound(Grade grade);
    void PlayWinLose(bool isWin);

    /// <summary>The race scene goes.</summary>
    void StopPlace();
}

public sealed class SilentRace : IRaceSound
{
    public void SelectWeather(bool isWet) { }
    public void StartCars(CarBuilder.CarData player, CarBuilder.CarData? opponent) { }
    public void PlayCount(bool isStart) { }
    public void PlayGearSound(Grade grade) { }
    public void PlayWinLose(bool isWin) { }
    public void StopPlace() { }
}

/// <summary>Where a race leads to.</summary>
public interface IRaceExit
{
    /// <summary>The player has touched the throttle.</summary>
    void BeginRace() { }

    /// <summary>The cars are home. The answer is the outcome that counts.</summary>
    Task<bool> Judge(DragRace race, bool isWin) => Task.FromResult(isWin);

    /// <summary>The outcome is known, and the instruments have gone.</summary>
    void ShowResult(DragRace race);

    /// <summary>The race ends early.</summary>
    void Leave();

    /// <summary>The race is over, whichever way led out of it.</summary>
    void End() { }
}

/// <summary>The scene was opened by itself: the race stays where it is.</summary>
public sealed class NoExit : IRaceExit
{
    public void ShowResult(DragRace race) { }
    public void Leave() { }
}
