using System.Globalization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Content;

/// <summary>
/// Generates all upgrades of all cars from two tables. [ladder] contains the tier, duration, prices and share of each step; [upgrades]
/// contains what all steps of a type together do for each car.
/// </summary>
public static class UpgradeLadder
{
    // The first step of this type is the nitro bottle itself, whose value is given separately.
    private const string Nitro = nameof(UpgradeType.Q2Z);

    public static IEnumerable<Row> Make(IReadOnlyList<Row> rows, Factors factors, ContentErrors errors)
    {
        var steps = rows.Where(row => row.Type == "ladder").ToArray();
        var cars = rows.Where(row => row.Type == nameof(CarBalance)).DistinctBy(row => row.Name).ToDictionary(row => row.Name);
        foreach (var upgrades in rows.Where(row => row.Type == "upgrades"))
        {
            if (!cars.TryGetValue(upgrades.Name, out var car))
            {
                errors.Add(upgrades.Place, $"There is no car {upgrades.Name}");
                continue;
            }
            foreach (var kind in Enum.GetNames<UpgradeType>())
                foreach (var step in steps)
                    yield return Step(upgrades, car[nameof(CarBalance.CarClass)] ?? "", kind, step);
        }

        Row Step(Row upgrades, string carClass, string kind, Row step) => new Row(nameof(CarUpgradeBalance), $"{upgrades.Name}.{kind}{step.Name}", upgrades.Place)
        {
            ["Base"] = kind,
            ["Value"] = Value(upgrades, kind, step).ToString(CultureInfo.InvariantCulture),
            ["Duration"] = factors.Time(carClass, step, "Duration"),
            ["Index"] = step.Name,
            ["Cost_1_Amount"] = factors.Price(carClass, step.Number(kind, errors)),
        }.With("Tier", step, "Tier").With("Cost_1_Item", step, "Item");

        decimal Value(Row upgrades, string kind, Row step)
        {
            var share = step.Number("Share", errors);
            if (kind == Nitro)
            {
                if (step == steps[0]) return (decimal)upgrades.Number("Bottle", errors);
                share /= 1 - steps[0].Number("Share", errors);
            }
            var grain = kind switch
            {
                nameof(UpgradeType.Engine) or nameof(UpgradeType.Weight) => 0.5m,
                Nitro => 1m,
                _ => 0.001m,
            };
            return Math.Round((decimal)(upgrades.Number(kind, errors) * share) / grain) * grain;
        }
    }
}
