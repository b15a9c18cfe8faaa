using System.Globalization;
using QVX.SerializationData.Balance;

namespace QVX.Content;

/// <summary>
/// The section [factors]: by how much prices and durations grow from one car class to the next. The other tables only contain those of
/// the first class.
/// </summary>
public sealed class Factors(IEnumerable<Row> rows, ContentErrors errors)
{
    private readonly Dictionary<string, Row> _rows = rows.Where(row => row.Type == "factors").DistinctBy(row => row.Name).ToDictionary(row => row.Name);

    public IEnumerable<string> Classes => _rows.Keys;

    /// <summary>Returns a price rounded to three digits, the last of them 0 or 5.</summary>
    public string Price(string carClass, double price)
    {
        var exact = (decimal)(price * Factor(carClass, "Price"));
        // 1, 5, 10, 50, 100 …
        for (decimal step = 1, times = 5; ; (step, times) = (step * times, 10 / times))
            if (exact / step < 200)
                return (Math.Round(exact / step, MidpointRounding.AwayFromZero) * step).ToString("0", CultureInfo.InvariantCulture);
    }

    /// <summary>Returns a duration in milliseconds, the format for durations without a unit.</summary>
    public string Time(string carClass, Row row, string key)
    {
        try
        {
            var milliseconds = BalanceExtensions.ParseTimeSpan(row[key]).TotalMilliseconds * Factor(carClass, "Time");
            return Math.Round(milliseconds).ToString(CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            errors.Add(row.Place, $"{row.Name}, {key}", $"'{row[key]}' is not a duration such as '1d 12h 30m'");
            return "";
        }
    }

    private double Factor(string carClass, string kind) => _rows.TryGetValue(carClass, out var row) ? row.Number(kind, errors) : 1;
}
