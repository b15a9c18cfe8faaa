using Newtonsoft.Json.Linq;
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

    public Entry Negated => new(Thing, -To, -From);

    public static Entry[] Add(IEnumerable<Entry> entries) => [.. entries.GroupBy(static entry => entry.Thing)
        .Select(static thing => new Entry(thing.Key, thing.Sum(static entry => entry.From), thing.Sum(static entry => entry.To)))];

    /// <summary>Anything between the least and the most that there is in one of the ways.</summary>
    public static Entry[] Blur(IReadOnlyCollection<Entry[]> ways) => [.. ways.SelectMany(static way => way).Select(static entry => entry.Thing).Distinct()
        .Select(thing => new Entry(thing, ways.Min(way => way.Where(entry => entry.Thing == thing).Sum(static entry => entry.From)), ways.Max(way => way.Where(entry => entry.Thing == thing).Sum(static entry => entry.To))))];

    public override string ToString() => From == To ? FormattableString.Invariant($"{From:+0.##;-0.##;0} {Thing}") : FormattableString.Invariant($"{From:+0.##;-0.##;0}..{To:+0.##;-0.##;0} {Thing}");
}

/// <summary>What somebody was told that something costs or brings. All of it happens, or nothing; and once.</summary>
internal sealed record Deal(string Why, params Entry[] Entries)
{
    /// <summary>One of them comes with it, by chance.</summary>
    public IReadOnlyList<Entry[]> OneOf { get; init; } = [[]];

    public static Deal Price(string why, IEnumerable<ItemAmount> costs) => new(why, [.. costs.Select(static cost => new Entry(cost.ItemName, -cost.Amount, -cost.Amount))]);
    public static Deal Gift(string why, IEnumerable<ItemAmount> items) => new(why, [.. items.Select(static item => new Entry(item.ItemName, item.Amount, item.Amount))]);

    /// <summary>Where many boxes were opened at once, there are too many ways to look at each.</summary>
    public Deal Blur() => new(Why, [.. Entries, .. Entry.Blur(OneOf)]);
}

/// <summary>What each player has, as it would still be there after a kill, and what explains that it has changed.</summary>
internal sealed class Ledger(Town town)
{
    public const string Wear = "wear of ";

    private readonly LocalStateFileStorage _files = new(town.Disk, town.Clock);
    private readonly Dictionary<string, Belongings> _known = [];

    public Table Table { get; } = new(town);

    /// <summary>Whose file was written since the ledger was closed before.</summary>
    public HashSet<Player> Changed { get; } = [];

    /// <summary>As he was stored when the ledger was closed last.</summary>
    public DataWrapper? Find(Player player) => _known.GetValueOrDefault(player.Id)?.Stored;

    /// <summary>He was given things that nobody has to explain.</summary>
    public void Forget(Player player) => _known.Remove(player.Id);

    /// <summary>Writes what has changed into the diary, and gives what no deal explains.</summary>
    public IEnumerable<string> Close(IReadOnlyCollection<Deed> deeds, bool isHarmed)
    {
        Changed.Clear();
        var time = town.Clock.TakeRange();
        foreach (var (player, game) in town.Players.SelectMany(static player => player.Games.Select(game => (player, game))))
        {
            var before = _known.GetValueOrDefault(game);
            var now = Read(player, game);
            if (before is null) continue;
            Entry[] changes = [.. now.Things.Keys.Union(before.Things.Keys).Select(thing => (Thing: thing, Amount: now.Things.GetValueOrDefault(thing) - before.Things.GetValueOrDefault(thing)))
                .Where(static change => change.Amount != 0).Select(static change => new Entry(change.Thing, change.Amount, change.Amount))];
            if (changes is not []) town.Note($"   {player}: {Write(changes)}");
            if (now.Things.FirstOrDefault(static thing => thing.Value < 0).Key is { } debt) yield return $"{player} has {now.Things[debt]} {debt}";

            var told = deeds.Where(deed => deed.Game == game).SelectMany(static deed => deed.Deals.Select(deal => (Deal: deal, deed.Outcome))).ToArray();
            if (told.Count(static deal => deal.Deal.OneOf.Count > 1) > 2) told = [.. told.Select(static deal => (deal.Deal.Blur(), deal.Outcome))];
            Deal[] others = [.. ByItself.GetSeasons(before.Stored.Record!, now.Stored.Record!, time), .. Table.GetDeals(player, game, before.Stored, now.Stored)];
            var sure = ByItself.GetSure(before, now, time, [.. told.Select(static deal => deal.Deal).Concat(others).SelectMany(static deal => deal.Entries)]);
            var rests = FindRests([.. changes, .. sure.Select(static entry => entry.Negated)], [.. told, .. others.Select(static deal => (deal, (bool?)null))], isHarmed);
            if (player == town.Screen ? !rests.Any(rest => Numbers.Explain(Table.TakeStakes(player, rest), deeds.Where(deed => deed.Game == game))) : !Table.Takes(player, rests))
                yield return $"{player}: {Write(changes)}; and he was told: {string.Join("; ", told.Select(static deal => $"{deal.Deal.Why} ({Write(deal.Deal.Entries)})"))}";
            if (now != before) now.TurnBackWaits(town.Clock.Now); // when the back end looks at the others, it turns theirs back from there
        }
    }

    public static string NamePart(CarState car, CarUpgradeBalance upgrade) => $"{upgrade.Name} in {car.ExternalId}";
    public static string NamePaint(CarState car, Customize look) => $"{look.PaintColor} on {car.ExternalId}";
    public static string NameWear(CarState car) => $"{Wear}{car.ExternalId}";

    /// <summary>In percent. What a repair that has begun takes off is gone.</summary>
    public static decimal GetWear(CarState car) => Math.Round(100 - (decimal)Math.Max(car.DurabilityState.DurabilityPercentage, car.DurabilityState.RefreshableDurabilityPercentage) * 100, 3);

    /// <summary>As he is stored now. What has changed since the ledger was closed is still to be explained.</summary>
    public DataWrapper? Look(Player player) => Find(player) is { } known && _known[player.Id].File == town.Disk.Look(player.Id) ? known : _files.Load(player.Id, static stored => stored);

    public bool IsInDuel(Player player) => Look(player)?.Record?.Match is not null;

    /// <summary>In any of their games, as they were when the ledger was closed last.</summary>
    public bool IsAnybodyInDuel => _known.Values.Any(static known => known.Stored.Record?.Match is not null);

    /// <summary>What no deal explains, for each way that it may have gone: what was done must be there, what was refused must not, and what nobody knows may.</summary>
    private static IEnumerable<Entry[]> FindRests(Entry[] changes, (Deal Deal, bool? IsDone)[] deals, bool isHarmed)
    {
        if (deals is not [var (deal, isDone), .. var others]) return [Entry.Add(changes)];
        var without = isDone != true ? FindRests(changes, others, isHarmed) : [];
        return isDone == false && !isHarmed ? without
            : without.Concat(deal.OneOf.SelectMany(drawn => FindRests([.. changes, .. deal.Entries.Concat(drawn).Select(static entry => entry.Negated)], others, isHarmed)));
    }

    private Belongings Read(Player player, string game)
    {
        var file = town.Disk.Look(game) ?? town.Disk.Look(game + ".last"); // a kill may have left only the copy
        if (_known.TryGetValue(game, out var known) && known.File == file) return known;
        Changed.Add(player);
        var things = new Dictionary<string, decimal>();
        var stored = _files.Load(game, static stored => stored)!;
        foreach (var item in stored.Player!.State.Inventory.Items) Add(item.ItemName, item.Amount);
        foreach (var car in stored.Cars.Select(static car => car.State)) AddCar(car);
        foreach (var token in stored.Record?.Tokens ?? []) Add(token.Name, 1);
        foreach (var stake in Table.GetStakes(stored).Where(static stake => stake.Amount > 0)) Add(stake.ItemName, stake.Amount);
        foreach (var unlock in stored.Player.State.GrantedUnlocks.Distinct()) Add($"the right to {unlock}", 1);
        return _known[game] = new(file, stored, things, stored.Player.State.TicketStorages.Select(JObject.FromObject)
            .ToDictionary(static storage => storage.Value<string>("_ticketConfigName")!, static storage => storage.Value<DateTime>("_lastUpdateTime")));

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

/// <summary>What a player had when the ledger was closed.</summary>
/// <param name="Waits">When each kind of ticket that is missing began to come back.</param>
internal sealed record Belongings(byte[]? File, DataWrapper Stored, Dictionary<string, decimal> Things, Dictionary<string, DateTime> Waits)
{
    /// <summary>A clock that was put back takes the beginning of the wait with it.</summary>
    public void TurnBackWaits(DateTime now)
    {
        foreach (var kind in ByItself.Tickets)
            while (Waits[kind.Name] > now) Waits[kind.Name] -= kind.TicketRestoreDuration;
    }
}
