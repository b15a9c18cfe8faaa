using QVX.Race;
using Vyro;

namespace QVX;

/// <summary>What becomes of races, for those who only listen or help the driver: missions, analytics, lessons.</summary>
public sealed class RaceEvents
{
    /// <summary>A race was chosen and its settings are made.</summary>
    public event Action<RaceSettings>? RaceJoined;

    /// <summary>A race was granted, and its scene is there; with the back end's id, which may be empty, and the scene's name.</summary>
    public event Action<string, string, RaceSettings>? RaceStarted;

    /// <summary>A race has ended and the back end knows it.</summary>
    public event Action<RaceEndEssentials>? RaceEnd;

    /// <summary>From the beginning of the film until the scene goes.</summary>
    public IRunningRace? Running
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            RunningChanged?.Invoke();
        }
    }

    public event Action? RunningChanged;

    public void TellJoined(RaceSettings race) => RaceJoined?.Invoke(race);
    public void TellStarted(string raceId, string raceLocation, RaceSettings race) => RaceStarted?.Invoke(raceId, raceLocation, race);
    public void TellEnd(RaceEndEssentials race) => RaceEnd?.Invoke(race);
}

/// <summary>The race on the strip, to those outside its scene.</summary>
public interface IRunningRace
{
    /// <summary>Against a player somewhere else.</summary>
    bool IsOnline { get; }
    bool HasBurnout { get; }

    /// <summary>Seconds of the film before it, as long as it runs.</summary>
    float IntroTime { get; }

    // The phases, each true from its beginning on.
    bool HasInstruments { get; }
    bool IsBurnouted { get; }
    bool IsMovedToStart { get; }
    bool IsStarted { get; }

    /// <summary>The player's car is home.</summary>
    bool IsFinished { get; }

    /// <summary>The player's.</summary>
    Car Car { get; }

    /// <summary>Off while a lesson has not come to the gears.</summary>
    bool GearUpEnabled { get; set; }

    /// <summary>Shifts with the next picture, as if the driver had pressed the button.</summary>
    void GearUp();
}

public static partial class Services
{
    public static RaceEvents RaceEvents => GetOrTwin<RaceEvents, RaceEvents>();
}
