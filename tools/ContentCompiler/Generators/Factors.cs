using System.Globalization;
using QVX.SerializationData.Balance;

namespace QVX.Content;

/// <summary>
/// The section [factors]: how much dearer and slower everything is in each car class. Prices and times are written
/// for the first class only.
/// </summary>
public sealed class Factors(IEnumerable<Row> rows, ContentErrors errors)
{
    private readonly Dictionary<string, Row> _rows = rows.Where(row => row.Type == "factors").DistinctBy(row => row.Name).ToDictionary(row => row.Name);

    public IEnumerable<string> Classes => _rows.Keys;

    /// <summary>Rounded to three digits, the last of them 0 or 5.</summary>
    public string Price(string carClass, double price)
    {
        var exact = (decimal)(price * Factor(carClass, "Price"));
        // 1, 5, 10, 50, 100 …
        for (decimal step = 1, times = 5; ; (step, times) = (step * times, 10 / times))
            if (exact / step < 200)
                return (Math.Round(exact / step, MidpointRounding.AwayFromZero) * step).ToString("0", CultureInfo.InvariantCulture);
    }

    /// <summary>In milliseconds, as durations without a unit are read.</summary>
    public string Time(string carClass, Row row, string key)
    {
        try
        {
            var milliseconds = BalanceExtensions.ParseTimeSpan(row[key]).TotalMilliseconds * Factor(carClass, "Time");
            return Math.Round(milliseconds).ToString(CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            errors.Add(row.Place, $"{row.Name}, {key}", $"'{row[key]}' is no duration such as '1d 12h 30m'");
            return "";
        }
    }

    private double Factor(string carClass, string kind) => _rows.TryGetValue(carClass, out var row) ? row.Number(kind, errors) : 1;
}
