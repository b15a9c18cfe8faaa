using System.Globalization;
using Newtonsoft.Json.Linq;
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
    /// <summary>One of them comes with it, by chance.</summary>
    public IReadOnlyList<Entry[]> OneOf { get; init; } = [[]];

    public static Deal Price(string why, IEnumerable<ItemAmount> costs) => new(why, [.. costs.Select(static cost => new Entry(cost.ItemName, -cost.Amount, -cost.Amount))]);
    public static Deal Gift(string why, IEnumerable<ItemAmount> items) => new(why, [.. items.Select(static item => new Entry(item.ItemName, item.Amount, item.Amount))]);

    /// <summary>Anything between the least and the most that may come: where many boxes were opened at once, there are too many ways to look at each.</summary>
    public Deal Blur() => new(Why, [.. Entries, .. OneOf.SelectMany(static drawn => drawn).Select(static entry => entry.Thing).Distinct()
        .Select(thing => new Entry(thing, OneOf.Min(drawn => Sum(drawn, thing)), OneOf.Max(drawn => Sum(drawn, thing))))]);

    private static decimal Sum(Entry[] drawn, string thing) => drawn.Where(entry => entry.Thing == thing).Sum(static entry => entry.To);
}

/// <summary>What each player has, as it would still be there after a kill, and what explains that it has changed.</summary>
internal sealed class Ledger(Town town)
{
    private const string Wear = "wear of ";

    private static readonly TicketConfigBalance[] Tickets = TestContent.Balance.GetAll<TicketConfigBalance>();

    private readonly LocalStateFileStorage _files = new(town.Disk, town.Clock);
    private readonly Dictionary<string, Page> _known = [];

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
            var changes = now.Things.Keys.Union(before.Things.Keys).ToDictionary(thing => thing, thing => now.Things.GetValueOrDefault(thing) - before.Things.GetValueOrDefault(thing));
            if (changes.Values.Any(static amount => amount != 0)) town.Note($"   {player}: {Write(changes)}");
            if (now.Things.FirstOrDefault(static thing => thing.Value < 0).Key is { } debt) yield return $"{player} has {now.Things[debt]} {debt}";
            var deals = deeds.Where(deed => deed.Game == game).SelectMany(static deed => deed.Deals.Select(deal => (deal, deed.Outcome))).ToArray();
            if (deals.Count(static deal => deal.deal.OneOf.Count > 1) > 2) deals = [.. deals.Select(static deal => (deal.deal.Blur(), deal.Outcome))];
            if (player == town.Screen ? !Numbers.Explain(changes, deeds.Where(deed => deed.Game == game)) : !IsExplained(changes, [.. GetStanding(before, now, time)], deals, isHarmed))
                yield return $"{player}: {Write(changes)}; and he was told: {string.Join("; ", deals.Select(static deal => Write(deal.deal)))}";
            // A clock that was put back takes the beginning of the wait with it.
            foreach (var kind in Tickets)
                while (now.Waits[kind.Name] > town.Clock.Now) now.Waits[kind.Name] -= kind.TicketRestoreDuration;
        }
    }

    public static string NamePart(CarState car, CarUpgradeBalance upgrade) => $"{upgrade.Name} in {car.ExternalId}";
    public static string NamePaint(CarState car, Customize look) => $"{look.PaintColor} on {car.ExternalId}";
    public static string NameWear(CarState car) => $"{Wear}{car.ExternalId}";

    /// <summary>In percent. What a repair that has begun takes off is gone.</summary>
    public static decimal GetWear(CarState car) => Math.Round(100 - (decimal)Math.Max(car.DurabilityState.DurabilityPercentage, car.DurabilityState.RefreshableDurabilityPercentage) * 100, 3);

    public bool IsInDuel(Player player) => Read(player, player.Id).Stored.Record?.Match is not null;

    /// <summary>What was done must be there, what was refused must not, and what nobody knows may.</summary>
    private static bool IsExplained(Dictionary<string, decimal> changes, Entry[] known, (Deal Deal, bool? IsDone)[] deals, bool isHarmed)
    {
        if (deals is not [var (deal, isDone), .. var rest])
            return changes.Keys.Union(known.Select(static entry => entry.Thing)).All(thing => known.Where(entry => entry.Thing == thing) is var entries
                && changes.GetValueOrDefault(thing) is var change && change >= entries.Sum(static entry => entry.From)
                && (change <= entries.Sum(static entry => entry.To) || thing.StartsWith(Wear, StringComparison.Ordinal))); // that comes by itself
        return isDone != true && IsExplained(changes, known, rest, isHarmed)
            || (isDone != false || isHarmed) && deal.OneOf.Any(drawn => IsExplained(changes, [.. known, .. deal.Entries, .. drawn], rest, isHarmed));
    }

    /// <summary>What comes and goes although nobody does anything.</summary>
    /// <param name="time">That the clock has shown meanwhile.</param>
    private static IEnumerable<Entry> GetStanding(Page before, Page now, (DateTime Earliest, DateTime Latest) time)
    {
        foreach (var kind in Tickets)
        {
            var (missing, since) = (kind.MaxTickets - before.Things.GetValueOrDefault(kind.TicketItem.Name), before.Waits[kind.Name]);
            if (missing <= 0) continue;
            // Whoever was written has got what had come back by then.
            yield return new(kind.TicketItem.Name, now == before ? 0 : Count(time.Earliest), time.Earliest < since ? missing : Count(time.Latest));

            decimal Count(DateTime until) => Math.Clamp(Math.Floor((decimal)(until - since).Ticks / kind.TicketRestoreDuration.Ticks), 0, missing);
        }
        // A new day begins without points; what was claimed a moment before is gone, too.
        if (before.Stored.Record!.MissionsDay != now.Stored.Record!.MissionsDay && before.Things.GetValueOrDefault("activity") is var points) yield return new("activity", -points - 100, -points);
    }

    private Page Read(Player player, string game)
    {
        var file = town.Disk.Look(game);
        if (_known.TryGetValue(game, out var known) && known.File == file) return known;
        Changed.Add(player);
        var things = new Dictionary<string, decimal>();
        var stored = _files.Load(game, static stored => stored)!;
        foreach (var item in stored.Player!.State.Inventory.Items) Add(item.ItemName, item.Amount);
        foreach (var car in stored.Cars.Select(static car => car.State)) AddCar(car);
        foreach (var token in stored.Record?.Tokens ?? []) Add(token.Name, 1);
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

    private static string Write(Dictionary<string, decimal> changes) => string.Join(", ", changes.Where(static change => change.Value != 0).Select(static change => $"{change.Value.ToString("+0.##;-0.##", CultureInfo.InvariantCulture)} {change.Key}"));

    private static string Write(Deal deal) => $"{deal.Why} ({string.Join(", ", deal.Entries.Select(static entry => FormattableString.Invariant($"{entry.From:+0.##;-0.##;0}..{entry.To:+0.##;-0.##;0} {entry.Thing}")))})";

    /// <param name="Waits">When each kind of ticket that is missing began to come back.</param>
    private sealed record Page(byte[]? File, DataWrapper Stored, Dictionary<string, decimal> Things, Dictionary<string, DateTime> Waits);
}
