using System.Globalization;
using Newtonsoft.Json.Linq;
using Q2X.Server.Embedded;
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
}

/// <summary>What each player has, as it would still be there after a kill, and what explains that it has changed.</summary>
internal sealed class Ledger(Town town)
{
    private static readonly TicketConfigBalance[] Tickets = TestContent.Balance.GetAll<TicketConfigBalance>();

    private readonly LocalStateFileStorage _files = new(town.Disk, town.Clock);
    private readonly Dictionary<Player, Page> _known = [];
    private DateTime _closed;

    /// <summary>Whose file was written since the ledger was closed before.</summary>
    public HashSet<Player> Changed { get; } = [];

    /// <summary>As it is stored.</summary>
    public DataWrapper? Find(Player player) => _known.GetValueOrDefault(player)?.Stored;

    /// <summary>Writes what has changed into the diary, and gives what no deal explains.</summary>
    public IEnumerable<string> Close(IReadOnlyCollection<Deed> deeds, bool isHarmed)
    {
        Changed.Clear();
        var latest = town.Clock.TakeLatest();
        foreach (var player in town.Players.Where(static player => player.Id.Length > 0))
        {
            var before = _known.GetValueOrDefault(player);
            var now = Read(player);
            if (before is null) continue;
            var changes = now.Things.Keys.Union(before.Things.Keys).ToDictionary(thing => thing, thing => now.Things.GetValueOrDefault(thing) - before.Things.GetValueOrDefault(thing));
            if (changes.Values.Any(static amount => amount != 0)) town.Note($"   {player}: {Write(changes)}");
            if (now.Things.FirstOrDefault(static thing => thing.Value < 0).Key is { } debt) yield return $"{player} has {now.Things[debt]} {debt}";
            var deals = deeds.Where(deed => deed.Player == player).SelectMany(static deed => deed.Deals.Select(deal => (deal, deed.Outcome))).ToArray();
            var time = TimeGives(before, now, latest).ToArray();
            if (!IsExplained(changes, time, deals, isHarmed))
                yield return $"{player}: {Write(changes)}; and he was told: {string.Join("; ", deals.Select(static deal => Write(deal.deal)))}";
            // A clock that was put back takes the beginning of the wait with it.
            foreach (var kind in Tickets)
                while (now.Waits[kind.Name] > town.Clock.Now) now.Waits[kind.Name] -= kind.TicketRestoreDuration;
        }
        _closed = town.Clock.Now;
    }

    public bool IsInDuel(Player player) => Read(player).Stored.Record?.Match is not null;

    /// <summary>What was done must be there, what was refused must not, and what nobody knows may.</summary>
    private static bool IsExplained(Dictionary<string, decimal> changes, Entry[] known, (Deal Deal, bool? IsDone)[] deals, bool isHarmed)
    {
        if (deals is not [var (deal, isDone), .. var rest])
            return changes.Keys.Union(known.Select(static entry => entry.Thing)).All(thing => known.Where(entry => entry.Thing == thing) is var entries
                && changes.GetValueOrDefault(thing) is var change && change >= entries.Sum(static entry => entry.From) && change <= entries.Sum(static entry => entry.To));
        return isDone != true && IsExplained(changes, known, rest, isHarmed)
            || (isDone != false || isHarmed) && deal.OneOf.Any(drawn => IsExplained(changes, [.. known, .. deal.Entries, .. drawn], rest, isHarmed));
    }

    /// <summary>What comes and goes although nobody does anything.</summary>
    /// <param name="latest">What the clock has shown since the ledger was closed before.</param>
    private IEnumerable<Entry> TimeGives(Page before, Page now, DateTime latest)
    {
        foreach (var kind in Tickets)
        {
            var (amount, since) = (before.Things.GetValueOrDefault(kind.TicketItem.Name), before.Waits[kind.Name]);
            // Whoever was written has got what had come back by then.
            if (amount < kind.MaxTickets) yield return new(kind.TicketItem.Name, now == before ? 0 : Count(_closed < latest ? _closed : latest), Count(latest));

            decimal Count(DateTime time) => Math.Clamp(Math.Floor((decimal)(time - since).Ticks / kind.TicketRestoreDuration.Ticks), 0, kind.MaxTickets - amount);
        }
        // A new day begins without points; what was claimed a moment before is gone, too.
        if (before.Stored.Record!.MissionsDay != now.Stored.Record!.MissionsDay && before.Things.GetValueOrDefault("activity") is var points) yield return new("activity", -points - 100, -points);
    }

    private Page Read(Player player)
    {
        var file = town.Disk.Read(player.Id);
        if (_known.TryGetValue(player, out var known) && known.File == file) return known;
        Changed.Add(player);
        var things = new Dictionary<string, decimal>();
        var stored = _files.Load(player.Id, static stored => stored)!;
        foreach (var item in stored.Player!.State.Inventory.Items) Add(item.ItemName, item.Amount);
        foreach (var car in stored.Cars) Add(car.State.ExternalId!, 1);
        foreach (var token in stored.Record?.Tokens ?? []) Add(token.Name, 1);
        foreach (var unlock in stored.Player.State.GrantedUnlocks.Distinct()) Add($"the right to {unlock}", 1);
        return _known[player] = new(file, stored, things, stored.Player.State.TicketStorages.Select(JObject.FromObject)
            .ToDictionary(static storage => storage.Value<string>("_ticketConfigName")!, static storage => storage.Value<DateTime>("_lastUpdateTime")));

        void Add(string thing, decimal amount) => things[thing] = things.GetValueOrDefault(thing) + amount;
    }

    private static string Write(Dictionary<string, decimal> changes) => string.Join(", ", changes.Where(static change => change.Value != 0).Select(static change => $"{change.Value.ToString("+0.##;-0.##", CultureInfo.InvariantCulture)} {change.Key}"));

    private static string Write(Deal deal) => $"{deal.Why} ({string.Join(", ", deal.Entries.Select(static entry => FormattableString.Invariant($"{entry.From:+0.##;-0.##;0}..{entry.To:+0.##;-0.##;0} {entry.Thing}")))})";

    /// <param name="Waits">When each kind of ticket that is missing began to come back.</param>
    private sealed record Page(byte[]? File, DataWrapper Stored, Dictionary<string, decimal> Things, Dictionary<string, DateTime> Waits);
}
