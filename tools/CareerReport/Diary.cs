using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Careers;

/// <summary>What became of a player, class by class.</summary>
internal sealed class Diary(int classes)
{
    /// <summary>Races without anything new after which somebody buys himself a new look.</summary>
    public const int Patience = 6;

    private readonly Dictionary<RaceMode, (int Races, int Lost)> _modes = [];
    private int _empty, _emptyWithLooks;
    private bool _isNew, _isDayFull;
    private TimeSpan _lastVictory;

    public TimeSpan[] Played { get; } = new TimeSpan[classes];
    public TimeSpan[] Waited { get; } = new TimeSpan[classes];

    /// <summary>At the end of the class, before the next car.</summary>
    public decimal[] Coins { get; } = new decimal[classes];

    /// <inheritdoc cref="Coins"/>
    public decimal[] Gems { get; } = new decimal[classes];

    public TimeSpan LongestWait { get; private set; }

    /// <summary>The first race that he loses, and how long he has played by then. The lesson before the first race is not counted.</summary>
    public (int Race, TimeSpan Time) FirstLoss { get; private set; }
    public int Days { get; private set; }

    /// <summary>Days that brought nothing new, and on which he has not done any of the day's missions, either.</summary>
    public int EmptyDays { get; private set; }
    public bool HasReachedTheEnd { get; set; }
    public int Races { get; private set; }
    public double Lost => (double)_modes.Values.Sum(mode => mode.Lost) / Races;

    /// <summary>The longest row of races that brought nothing new.</summary>
    public int Longest { get; private set; }

    /// <summary>The same when a new look counts, too.</summary>
    public int LongestWithLooks { get; private set; }

    /// <summary>How long he has played before each rival of the campaign, since his first victory over the one before.</summary>
    public List<(CampaignRaceBalance Race, TimeSpan Time)> Climb { get; } = [];

    public bool WantsNewLook => _emptyWithLooks >= Patience;

    /// <summary>A first victory, an upgrade, a car, a division level, a mission that comes once.</summary>
    public void NoteNew() => _isNew = _isDayFull = true;

    public void NoteFirstVictory(CampaignRaceBalance race)
    {
        NoteNew();
        var played = new TimeSpan(Played.Sum(time => time.Ticks));
        Climb.Add((race, played - _lastVictory));
        _lastVictory = played;
    }

    public void NoteMissionOfTheDay() => _isDayFull = true;

    public void EndDay()
    {
        Days++;
        if (!_isDayFull) EmptyDays++;
        _isDayFull = false;
    }

    public void NoteLook() => _emptyWithLooks = 0;

    public void NoteWait(int carClass, TimeSpan wait)
    {
        Waited[carClass] += wait;
        Played[carClass] += wait;
        if (wait > LongestWait) LongestWait = wait;
    }

    public (int Races, int Lost) Get(RaceMode mode) => _modes.GetValueOrDefault(mode);

    public void NoteRace(RaceMode mode, bool isWon)
    {
        Races++;
        var (races, lost) = Get(mode);
        _modes[mode] = (races + 1, lost + (isWon ? 0 : 1));
        if (!isWon && FirstLoss.Race == 0) FirstLoss = (Races, Played[0]);
        _empty = _isNew ? 0 : _empty + 1;
        _emptyWithLooks = _isNew ? 0 : _emptyWithLooks + 1;
        _isNew = false;
        Longest = Math.Max(Longest, _empty);
        LongestWithLooks = Math.Max(LongestWithLooks, _emptyWithLooks);
    }
}
