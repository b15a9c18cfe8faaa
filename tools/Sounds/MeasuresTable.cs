using System.Globalization;
using QVX.Sound.Synthesis;
using Vantra;

namespace Sounds;

/// <summary>Compares the measures of engines with those of real ones.</summary>
internal static class MeasuresTable
{
    private const int NameWidth = 38, Width = 10;

    /// <param name="names">Empty for one car of each kind, from four cylinders to twelve.</param>
    public static void Print(IReadOnlyList<string> names)
    {
        if (names.Count == 0) names = ["kettra_boxen", "ravnik_skarn", "selvane_aurel", "mizara_kado", "duggan_maul", "maravel_orcan", "xarion_null", "velletto_sparra"];
        // Loading logs an error for names that no car has.
        names = [.. names.Where(name => Assets.Load<EngineTone>("cars/sound/" + name) is not null)];
        var cars = names.Select(name => new EngineMeasures(Assets.Load<EngineTone>("cars/sound/" + name)!)).ToArray();

        Row("", ["real cars", .. names.Select(name => name[(name.IndexOf('_') + 1)..])]);
        foreach (var (name, lowest, highest, measure) in EngineMeasures.All)
            Row(name, [Range(lowest, highest), .. cars.Select(car => Judged(measure(car), lowest, highest))]);
        Row("strongest orders at 70 %", ["", .. cars.Select(car => string.Join(' ', car.StrongestOrders.Select(Short)))]);
        var pairs = cars.SelectMany((car, i) => cars.Skip(i + 1).Select(other => Difference(car, other))).ToArray();
        if (pairs.Length > 0) Row("difference between two cars, dB", ["9.7", Short(pairs.Average())]);

        foreach (var (name, lowest, highest, measure) in RoadMeasures.All) Row(name, [Range(lowest, highest), Judged(measure(), lowest, highest)]);
    }

    /// <summary>Returns how much the timbre of two cars differs in dB, each at the same fractions of its rev limit.</summary>
    private static double Difference(EngineMeasures car, EngineMeasures other) =>
        car.Colours.Zip(other.Colours, (a, b) => Math.Sqrt(a.Zip(b, (x, y) => (x - y) * (x - y)).Average())).Average();

    private static string Range(double lowest, double highest) => $"{Short(lowest)} to {Short(highest)}";

    /// <summary>Marks values outside the range of real engines.</summary>
    private static string Judged(double value, double lowest, double highest) => Short(value) + (value >= lowest && value <= highest ? "  " : " !");

    private static string Short(double value) => value.ToString(Math.Abs(value) < 1 ? ".00" : Math.Abs(value) < 30 ? "0.#" : "0", CultureInfo.InvariantCulture);

    private static void Row(string name, IEnumerable<string> values) =>
        Console.WriteLine(name.PadRight(NameWidth) + string.Concat(values.Select(value => value.PadLeft(Width + 2))));
}
