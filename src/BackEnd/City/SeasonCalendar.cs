namespace QVX.BackEnd;

/// <summary>Calculates seasons, which follow one another without end. Beyond the last row of the table, their titles repeat.</summary>
public sealed class SeasonCalendar
{
    private const int TitleCount = 13;

    private readonly Season[] _seasons;
    private readonly DateTime _start;
    private readonly TimeSpan _length;

    public SeasonCalendar(IEnumerable<Season> seasons)
    {
        _seasons = [.. seasons.OrderBy(season => season.SeasonNum)];
        (_start, _length) = _seasons is [var first, ..] ? (first.StartDate, first.Duration) : (DateTime.UnixEpoch, TimeSpan.FromDays(28));
    }

    public TimeSpan Length => _length;

    /// <summary>Returns the number of the season at a time, from 1.</summary>
    public int GetNumber(DateTime now) => 1 + (int)Math.Max(0, Math.Floor((now - _start) / _length));

    public DateTime GetStart(int season) => DateTime.SpecifyKind(_start + (season - 1) * _length, DateTimeKind.Utc);

    public DateTime GetEnd(int season) => GetStart(season + 1);

    /// <summary>Returns the text key of a season's title; empty without a table.</summary>
    public string GetTitle(int season) => _seasons.ElementAtOrDefault((season - 1) % TitleCount)?.TitleId ?? "";
}
