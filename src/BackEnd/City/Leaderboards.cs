using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Leaderboard;

namespace QVX.BackEnd;

/// <summary>
/// Ranks players among the AI drivers. The drivers' results are derived from their skill, the leaderboard and the season, so they
/// do not change during a season.
/// </summary>
internal sealed class Leaderboards(BackEndCore core)
{
    private const int DriversPerBand = 29;
    private const int DriversInLastBand = 60;
    private const double SkillLossPerClass = .06;

    private readonly GameBalance _balance = core.Setup.Balance.Get<GameBalance>();

    private CityContent City => core.Setup.City;

    /// <summary>Resolves the season that a client asked for; null if there is none, or it has not begun.</summary>
    public int? ResolveSeason(string? board, int asked)
    {
        var running = City.Seasons.GetNumber(core.Now);
        // The balance has a single, endless division season, whose number stands for the current one.
        if (asked == LeaderboardNames.CurrentSeason || asked == _balance.DivisionSeasonBalance?.SeasonNum && FindDivision(board) is not null) return running;
        return asked >= 1 && asked <= running ? asked : null;
    }

    /// <summary>Returns all rows of a leaderboard, best first; none if it is unknown.</summary>
    public List<LeaderboardItem> Rank(string? board, int season)
    {
        var rows = board switch
        {
            LeaderboardNames.StakesSoftLeaderboardName => Stakes(board, season, (driver, q) => 500 * Math.Floor(36 * driver.Skill * driver.Skill * q), results => (double)results.Soft),
            LeaderboardNames.StakesHardLeaderboardName => Stakes(board, season, (driver, q) => Math.Floor(60 * driver.Skill * driver.Skill * q), results => (double)results.Hard),
            LeaderboardNames.StakesTimeLeaderboardName => Stakes(board, season, GetTime, results => results.QuarterMileTime ?? 0, card => card.Results.QuarterMileCar),
            _ => FindDivision(board) is var (band, carClass) ? Division(board!, band, carClass, season) : [],
        };

        var isAscending = board == LeaderboardNames.StakesTimeLeaderboardName;
        List<LeaderboardItem> ranked = [.. rows.OrderBy(row => isAscending ? row.Score : -row.Score).ThenBy(row => row.PlayerId, StringComparer.Ordinal)];
        for (var i = 0; i < ranked.Count; i++) ranked[i].Rank = i + 1;
        return ranked;
    }

    public (SubdivisionBalance Band, CarClassBalance CarClass)? FindDivision(string? board)
    {
        if (board?.LastIndexOf('-') is not (> 0 and var split)) return null;
        var band = Array.Find(_balance.Subdivisions, band => band.Name == board[..split]);
        var carClass = _balance.DivisionSeasonBalance?.ActiveCarClasses.Find(carClass => carClass.Name == board[(split + 1)..]);
        return band is null || carClass is null ? null : (band, carClass);
    }

    public bool IsLast(SubdivisionBalance band) => band.MaxPoints == int.MaxValue;

    private double GetTime(Driver driver, double q) => core.Setup.Balance.Get<CarBalance>(driver.Car).QuarterMileTime * (1.22 - .2 * driver.Skill + .02 * q);

    /// <param name="getCar">Returns the car that the result was driven in. Without it, or if the car is unknown, the row shows the current car.</param>
    private IEnumerable<LeaderboardItem> Stakes(
        string board, int season, Func<Driver, double, double> getScore, Func<SeasonResults, double> getResult, Func<PlayerCard, string?>? getCar = null) =>
        City.Drivers.Select(driver => Row(driver, getScore(driver, .4 + 1.2 * HashRandom.Of(board, season, driver.Name))))
            .Concat(Players(season, card => getResult(card.Results), getCar).Where(row => row.Score > 0));

    private IEnumerable<LeaderboardItem> Division(string board, SubdivisionBalance band, CarClassBalance carClass, int season)
    {
        var bands = _balance.Subdivisions.OrderBy(other => other.MinPoints).ToList();
        var aim = .25 + .6 * bands.IndexOf(band) / Math.Max(1, bands.Count - 1);
        var start = Math.Max(0, band.MinPoints);

        var drivers = City.Drivers.Select(driver => (Driver: driver, Skill: GetSkill(driver, carClass)))
            .OrderBy(entry => Math.Abs(entry.Skill - aim + .3 * (HashRandom.Of(board, season, entry.Driver.Name, "seat") - .5)))
            .Take(IsLast(band) ? DriversInLastBand : DriversPerBand);
        return drivers.Select(entry => Row(entry.Driver, start + GetPoints(entry.Skill, HashRandom.Of(board, season, entry.Driver.Name, "score"))))
            .Concat(Players(season, card => card.Points.GetValueOrDefault(carClass.Name)).Where(row => row.Score > 0 && row.Score >= band.MinPoints && row.Score <= band.MaxPoints));

        double GetPoints(double skill, double luck) => Math.Floor(IsLast(band)
            ? 1600 * Math.Pow(.75 * skill + .25 * luck, 4)
            : (band.MaxPoints - start) * (.6 * luck + .4 * Math.Clamp(.5 + skill - aim, 0, 1)));
    }

    /// <summary>Returns a driver's skill in a car class; it is highest in the driver's own.</summary>
    private double GetSkill(Driver driver, CarClassBalance carClass)
    {
        var own = core.Setup.Balance.Get<CarBalance>(driver.Car).CarClass;
        return Math.Max(.05, driver.Skill - SkillLossPerClass * Math.Abs(own.Order - carClass.Order));
    }

    private LeaderboardItem Row(Driver driver, double score) =>
        new(driver.Name, score, driver.Country, driver.FullName, core.Setup.Balance.Get<CarBalance>(driver.Car).Id);

    private List<LeaderboardItem> Players(int season, Func<PlayerCard, double> getScore, Func<PlayerCard, string?>? getCar = null) => core.City.Read(city => city.Cards
        .Select(card => (Id: card.Key, Card: card.Value.In(season)))
        .Where(entry => entry.Card is not null)
        .Select(entry => new LeaderboardItem(entry.Id, getScore(entry.Card!), entry.Card!.Country, entry.Card.Name, getCar?.Invoke(entry.Card) ?? entry.Card.Car)).ToList());
}
