using QVX.Race;
using QVX.UI;
using Vyro;

namespace QVX;

/// <summary>Events of races, for code outside the race scene: missions, analytics, lessons.</summary>
public sealed class RaceEvents
{
    /// <summary>Raised when a race was selected and its settings are complete.</summary>
    public event Action<RaceSettings>? RaceJoined;

    /// <summary>Raised when a race was granted and its scene is loaded. Arguments: the back end's race id, which may be empty, and the scene's name.</summary>
    public event Action<string, string, RaceSettings>? RaceStarted;

    /// <summary>Raised when the back end has confirmed the start of a race on this device, whose ticket is no longer refunded. Arguments: its id, and how it was started.</summary>
    public event Action<string, RaceSettings>? RaceBegun;

    /// <summary>Raised when a race has ended and was reported to the back end.</summary>
    public event Action<RaceEndEssentials>? RaceEnd;

    /// <summary>The current race, from the start of its intro until its scene is unloaded.</summary>
    public IRunningRace? RunningRace
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            RunningRaceChanged?.Invoke();
        }
    }

    public event Action? RunningRaceChanged;

    /// <summary>Whether the player searches for a rival or bets. A message would cover the duel, which goes on, and would be closed when the race loads.</summary>
    public static bool IsDuelPending => Screens.Stack.Any(static screen => screen.Options.AdditiveScene == SceneLoader.DuelSceneName);

    public void RaiseRaceJoined(RaceSettings race) => RaceJoined?.Invoke(race);
    public void RaiseRaceStarted(string raceId, string raceLocation, RaceSettings race) => RaceStarted?.Invoke(raceId, raceLocation, race);
    public void RaiseRaceBegun(string raceId, RaceSettings race) => RaceBegun?.Invoke(raceId, race);
    public void RaiseRaceEnd(RaceEndEssentials race) => RaceEnd?.Invoke(race);
}

/// <summary>What code outside the race scene can see of the current race.</summary>
public interface IRunningRace
{
    /// <summary>Whether the opponent is a remote player.</summary>
    bool IsOnline { get; }
    bool HasBurnout { get; }

    /// <summary>How long the intro has been playing, in seconds.</summary>
    float IntroTime { get; }

    // The phases of the race. Each stays true once it has begun.
    bool HasInstruments { get; }
    bool IsBurnouted { get; }
    bool IsMovedToStart { get; }
    bool IsStarted { get; }

    /// <summary>Whether the player's car has finished.</summary>
    bool IsFinished { get; }

    /// <summary>The player's car.</summary>
    Car Car { get; }

    /// <summary>Whether the player may shift up. A lesson disables it until it has explained the gears.</summary>
    bool GearUpEnabled { get; set; }

    /// <summary>Shifts up in the next frame, as if the player had pressed the button.</summary>
    void GearUp();
}

public static partial class Services
{
    public static RaceEvents RaceEvents => GetOrCreate<RaceEvents, RaceEvents>();
}
