using System.Globalization;
using Q2X.Server.Embedded;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;

namespace QVX.Evenings;

/// <summary>So much more or less of a thing; between two amounts when the player was not told exactly.</summary>
internal sealed record Entry(string Thing, decimal From, decimal To);

/// <summary>What somebody was told that something costs or brings. All of it happens, or nothing; and once.</summary>
internal sealed record Deal(string Why, params Entry[] Entries)
{
    public static Deal Price(string why, IEnumerable<ItemAmount> costs) => new(why, [.. costs.Select(static cost => new Entry(cost.ItemName, -cost.Amount, -cost.Amount))]);
    public static Deal Gift(string why, IEnumerable<ItemAmount> items) => new(why, [.. items.Select(static item => new Entry(item.ItemName, item.Amount, item.Amount))]);
}

/// <summary>What each player has, as it would still be there after a kill, and what explains that it has changed.</summary>
internal sealed class Ledger(Town town)
{
    private const string Wear = "wear of ";

    private readonly LocalStateFileStorage _files = new(town.Disk, town.Clock);
    private readonly Dictionary<string, (byte[]? File, Dictionary<string, decimal> Things)> _known = [];

    /// <summary>Whose file was written since the ledger was closed before.</summary>
    public HashSet<Player> Changed { get; } = [];

    /// <summary>He was given things that nobody has to explain.</summary>
    public void Forget(Player player) => _known.Remove(player.Id);

    /// <summary>Writes what has changed into the diary, and gives what no deal explains.</summary>
    public IEnumerable<string> Close(IReadOnlyCollection<Deed> deeds, bool isHarmed)
    {
        Changed.Clear();
        foreach (var (player, game) in town.Players.SelectMany(static player => player.Games.Select(game => (player, game))))
        {
            var isNew = !_known.ContainsKey(game);
            var before = _known.GetValueOrDefault(game).Things ?? [];
            var now = Read(player, game);
            var changes = now.Keys.Union(before.Keys).Select(thing => (Thing: thing, Amount: now.GetValueOrDefault(thing) - before.GetValueOrDefault(thing)))
                .Where(static change => change.Amount != 0).ToDictionary(static change => change.Thing, static change => change.Amount);
            if (isNew || changes.Count == 0) continue;
            town.Note($"   {player}: {Write(changes)}");
            if (now.FirstOrDefault(static thing => thing.Value < 0).Key is { } debt) yield return $"{player} has {now[debt]} {debt}";
            var deals = deeds.Where(deed => deed.Game == game).SelectMany(deed => deed.Deals.Select(deal => (deal, deed.Outcome))).ToArray();
            if (!IsExplained(changes, deals, isHarmed)) yield return $"{player}: {Write(changes)}; and he was told: {string.Join("; ", deals.Select(static deal => Write(deal.deal)))}";
        }
    }

    public static string NamePart(CarState car, CarUpgradeBalance upgrade) => $"{upgrade.Name} in {car.ExternalId}";
    public static string NamePaint(CarState car, Customize look) => $"{look.PaintColor} on {car.ExternalId}";
    public static string NameWear(CarState car) => $"{Wear}{car.ExternalId}";

    /// <summary>In percent. What a repair that has begun takes off is gone.</summary>
    public static decimal GetWear(CarState car) => Math.Round(100 - (decimal)Math.Max(car.DurabilityState.DurabilityPercentage, car.DurabilityState.RefreshableDurabilityPercentage) * 100, 3);

    public bool IsInDuel(Player player)
    {
        var isIn = false;
        _files.Load(player.Id, stored =>
        {
            isIn = stored.Record?.Match is not null;
            return stored;
        });
        return isIn;
    }

    /// <summary>What was done must be there, what was refused must not, and what nobody knows may. Cars wear by themselves.</summary>
    private static bool IsExplained(Dictionary<string, decimal> changes, (Deal Deal, bool? IsDone)[] deals, bool isHarmed)
    {
        if (deals is not [var (deal, isDone), .. var rest]) return changes.All(static change => change.Value == 0 || change.Value > 0 && change.Key.StartsWith(Wear, StringComparison.Ordinal));
        return isDone != true && IsExplained(changes, rest, isHarmed) || (isDone != false || isHarmed) && IsExplained(Without(changes, deal), rest, isHarmed);
    }

    private static Dictionary<string, decimal> Without(Dictionary<string, decimal> changes, Deal deal)
    {
        var left = new Dictionary<string, decimal>(changes);
        foreach (var (thing, from, to) in deal.Entries) left[thing] = left.GetValueOrDefault(thing) is var amount ? amount - Math.Clamp(amount, from, to) : 0;
        return left;
    }

    private Dictionary<string, decimal> Read(Player player, string game)
    {
        var file = town.Disk.Look(game);
        if (_known.TryGetValue(game, out var known) && known.File == file) return known.Things;
        Changed.Add(player);
        var things = new Dictionary<string, decimal>();
        _files.Load(game, stored =>
        {
            foreach (var item in stored.Player!.State.Inventory.Items) Add(item.ItemName, item.Amount);
            foreach (var car in stored.Cars.Select(static car => car.State)) AddCar(car);
            foreach (var token in stored.Record?.Tokens ?? []) Add(token.Name, 1);
            return stored;
        });
        _known[game] = (file, things);
        return things;

        void Add(string thing, decimal amount) => things[thing] = things.GetValueOrDefault(thing) + amount;

        void AddCar(CarState car)
        {
            Add(car.ExternalId!, 1);
            foreach (var upgrade in TestContent.Balance.Get<GameBalance>().GetCarById(car.ExternalId).Upgrades)
                if (car.UpgradesState.IsInstalled(upgrade, includePending: true)) Add(NamePart(car, upgrade), 1);
            if (car.Customization.PaintColor is not null) Add(NamePaint(car, car.Customization), 1);
            Add(NameWear(car), GetWear(car));
        }
    }

    private static string Write(Dictionary<string, decimal> changes) => string.Join(", ", changes.Select(static change => $"{change.Value.ToString("+0.##;-0.##", CultureInfo.InvariantCulture)} {change.Key}"));

    private static string Write(Deal deal) => $"{deal.Why} ({string.Join(", ", deal.Entries.Select(static entry => FormattableString.Invariant($"{entry.From:+0.##;-0.##;0}..{entry.To:+0.##;-0.##;0} {entry.Thing}")))})";
}
