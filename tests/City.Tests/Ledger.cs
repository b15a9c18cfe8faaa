using Q2X.Server.Embedded;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;

namespace QVX.Evenings;

/// <summary>So much more or less of a thing; between two amounts when the player was not told exactly.</summary>
internal sealed record Entry(string Thing, decimal From, decimal To)
{
    /// <summary>Also of a car that is a little more worn: that comes by itself.</summary>
    public bool IsNothing => To >= 0 && (From <= 0 || Thing.StartsWith(Ledger.Wear, StringComparison.Ordinal));

    public static Entry[] Add(IEnumerable<Entry> entries) => [.. entries.GroupBy(static entry => entry.Thing)
        .Select(static thing => new Entry(thing.Key, thing.Sum(static entry => entry.From), thing.Sum(static entry => entry.To)))];

    public override string ToString() => From == To ? FormattableString.Invariant($"{From:+0.##;-0.##;0} {Thing}") : FormattableString.Invariant($"{From:+0.##;-0.##;0}..{To:+0.##;-0.##;0} {Thing}");
}

/// <summary>What somebody was told that something costs or brings. All of it happens, or nothing; and once.</summary>
internal sealed record Deal(string Why, params Entry[] Entries)
{
    public static Deal Price(string why, IEnumerable<ItemAmount> costs) => new(why, [.. costs.Select(static cost => new Entry(cost.ItemName, -cost.Amount, -cost.Amount))]);
    public static Deal Gift(string why, IEnumerable<ItemAmount> items) => new(why, [.. items.Select(static item => new Entry(item.ItemName, item.Amount, item.Amount))]);
}

/// <summary>What each player has, as it would still be there after a kill, and what explains that it has changed.</summary>
internal sealed class Ledger(Town town)
{
    public const string Wear = "wear of ";

    private readonly LocalStateFileStorage _files = new(town.Disk, town.Clock);
    private readonly Dictionary<string, (byte[]? File, DataWrapper Stored, Dictionary<string, decimal> Things)> _known = [];

    public Table Table { get; } = new(town);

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
            var (isNew, before) = (!_known.TryGetValue(game, out var known), known.Things ?? []);
            var now = Read(player, game);
            var changes = now.Keys.Union(before.Keys).Select(thing => (Thing: thing, Amount: now.GetValueOrDefault(thing) - before.GetValueOrDefault(thing)))
                .Where(static change => change.Amount != 0).Select(static change => new Entry(change.Thing, change.Amount, change.Amount)).ToArray();
            if (isNew || changes is []) continue;
            town.Note($"   {player}: {Write(changes)}");
            if (now.FirstOrDefault(static thing => thing.Value < 0).Key is { } debt) yield return $"{player} has {now[debt]} {debt}";

            var stored = _known[game].Stored;
            var others = ByItself.Between(known.Stored, stored, town.Clock.Now).Concat(Table.GetDeals(player, game, known.Stored, stored));
            (Deal Deal, bool? IsDone)[] deals = [.. deeds.Where(deed => deed.Game == game).SelectMany(static deed => deed.Deals.Select(deal => (deal, deed.Outcome))), .. others.Select(static deal => (deal, (bool?)null))];
            var rests = FindRests(changes, deals, isHarmed).ToArray();
            if (!Table.Takes(player, rests))
                yield return $"{player}: {Write(changes)}; and he was told: {string.Join("; ", deals.Select(static deal => $"{deal.Deal.Why} ({Write(deal.Deal.Entries)})"))}";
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

    /// <summary>In any of their games, as they were when the ledger was closed last.</summary>
    public bool IsAnybodyInDuel => _known.Values.Any(static known => known.Stored.Record?.Match is not null);

    /// <summary>What no deal explains, for each way that it may have gone: what was done must be there, what was refused must not, and what nobody knows may.</summary>
    private static IEnumerable<Entry[]> FindRests(Entry[] changes, (Deal Deal, bool? IsDone)[] deals, bool isHarmed)
    {
        if (deals is not [var (deal, isDone), .. var others]) return [Entry.Add(changes)];
        var without = isDone != true ? FindRests(changes, others, isHarmed) : [];
        return isDone != false || isHarmed ? without.Concat(FindRests([.. changes, .. deal.Entries.Select(static entry => new Entry(entry.Thing, -entry.To, -entry.From))], others, isHarmed)) : without;
    }

    private Dictionary<string, decimal> Read(Player player, string game)
    {
        var file = town.Disk.Look(game);
        if (_known.TryGetValue(game, out var known) && known.File == file) return known.Things;
        Changed.Add(player);
        var things = new Dictionary<string, decimal>();
        var whole = _files.Load(game, stored =>
        {
            foreach (var item in stored.Player!.State.Inventory.Items) Add(item.ItemName, item.Amount);
            foreach (var car in stored.Cars.Select(static car => car.State)) AddCar(car);
            foreach (var token in stored.Record?.Tokens ?? []) Add(token.Name, 1);
            foreach (var stake in Table.GetStakes(stored).Where(static stake => stake.Amount > 0)) Add(stake.ItemName, stake.Amount);
            return stored;
        });
        _known[game] = (file, whole!, things);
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

    private static string Write(IEnumerable<Entry> entries) => string.Join(", ", entries);
}
