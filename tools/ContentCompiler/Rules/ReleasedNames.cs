using Balance;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;

namespace QVX.Content;

/// <summary>
/// Names that were released must remain: players would lose an item that no longer exists, and a player with a missing car could not be
/// loaded.
/// </summary>
public static class ReleasedNames
{
    private const string FileName = "released.txt";

    public static void Check(string folder, BalanceDatabase database, ContentErrors errors)
    {
        var file = Path.Combine(folder, FileName);
        var names = Names(database).ToHashSet();
        foreach (var (number, line) in File.ReadLines(file).Index())
            if (line.Length > 0 && line[0] != '#' && !names.Contains(line))
                errors.Add(new Place(file, number + 1), $"{line} is missing, but was released: players may own it");
    }

    /// <summary>Adds all new names to the list.</summary>
    public static void Release(string folder, BalanceDatabase database)
    {
        var file = Path.Combine(folder, FileName);
        File.AppendAllLines(file, Names(database).Except(File.ReadLines(file)).ToArray());
    }

    private static IEnumerable<string> Names(BalanceDatabase database) =>
    [
        .. database.GetAll<Item>().Select(item => $"item {item.Name}"),
        .. database.GetAll<CarBalance>().Select(car => $"car {car.Id}"),
        .. database.GetAll<CarUpgradeBalance>().Select(upgrade => $"upgrade {upgrade.Name}"),
    ];
}
