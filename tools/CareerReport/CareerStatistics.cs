using QVX.SerializationData.Balance.Impl;
using SerializationData.Balance.Impl.Campaign;

namespace QVX.Careers;

/// <summary>Statistics of one player's career, by car class.</summary>
internal sealed class CareerStatistics(int classes)
{
    /// <summary>Races without anything new after which a player buys a new look for the car.</summary>
    public const int RacesBeforeNewLook = 6;

    private readonly Dictionary<RaceMode, (int Races, int Lost)> _modes = [];
    private int _empty, _emptyWithLooks;
    private bool _isNew, _isDayFull;
    private TimeSpan _lastVictory;

    public TimeSpan[] Played { get; } = new TimeSpan[classes];
    public TimeSpan[] Waited { get; } = new TimeSpan[classes];

    /// <summary>What is left at the end of a class, before buying the next car.</summary>
    public decimal[] Coins { get; } = new decimal[classes];

    /// <inheritdoc cref="Coins"/>
    public decimal[] Gems { get; } = new decimal[classes];

    public TimeSpan LongestWait { get; private set; }

    /// <summary>The first race that the player loses, and the time played until then. The lesson before the first race does not count.</summary>
    public (int Race, TimeSpan Time) FirstLoss { get; private set; }
    public int Days { get; private set; }

    /// <summary>Days without anything new and without a completed daily mission.</summary>
    public int EmptyDays { get; private set; }
    public bool HasReachedTheEnd { get; set; }
    public int Races { get; private set; }
    public double Lost => (double)_modes.Values.Sum(mode => mode.Lost) / Races;

    /// <summary>The longest series of races without anything new.</summary>
    public int LongestWithoutProgress { get; private set; }

    /// <summary>The same, if a new look also counts as something new.</summary>
    public int LongestWithoutProgressOrLook { get; private set; }

    /// <summary>For each rival of the campaign, the time played since first beating the previous one.</summary>
    public List<(CampaignRaceBalance Race, TimeSpan Time)> TimesBeforeRivals { get; } = [];

    public bool WantsNewLook => _emptyWithLooks >= RacesBeforeNewLook;

    /// <summary>Records something new: a first victory, an upgrade, a car, a division level, or a mission that can be completed only once.</summary>
    public void RecordProgress() => _isNew = _isDayFull = true;

    public void NoteFirstVictory(CampaignRaceBalance race)
    {
        RecordProgress();
        var played = new TimeSpan(Played.Sum(time => time.Ticks));
        TimesBeforeRivals.Add((race, played - _lastVictory));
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
        LongestWithoutProgress = Math.Max(LongestWithoutProgress, _empty);
        LongestWithoutProgressOrLook = Math.Max(LongestWithoutProgressOrLook, _emptyWithLooks);
    }
}
