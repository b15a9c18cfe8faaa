using QVX.Customizer;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Race;

/// <summary>What a race asks of the rest of the game. Each neighbour is a quiet one until its owner puts the real one in.</summary>
public sealed class RaceNeighbours
{
    public static RaceNeighbours Current => GameLoop.Current.Part<RaceNeighbours>();

    public IRaceSound Sound { get; set; } = new SilentRace();
    public IDriverSettings Settings { get; set; } = new TemporaryDriverSettings();

    /// <summary>None while nobody has loaded it.</summary>
    public GameBalance? Balance { get; set; }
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

/// <summary>What the race reads and writes of the player's settings.</summary>
public interface IDriverSettings
{
    bool IsMetric { get; }

    /// <summary>The throttle is pulled like a slider instead of pressed.</summary>
    bool IsThrottleSwitchSlide { get; set; }

    void Save();
}

/// <summary>Settings that last as long as the game runs.</summary>
public sealed class TemporaryDriverSettings : IDriverSettings
{
    public bool IsMetric { get; set; } = Device.IsMetric;
    public bool IsThrottleSwitchSlide { get; set; }

    public void Save() { }
}
