using Newtonsoft.Json.Linq;
using Q2X.Server.Embedded;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>A change in the amount of an item. It is a range when the player was not told the exact amount.</summary>
internal sealed record Entry(string Item, decimal From, decimal To)
{
    /// <summary>Whether the change may be zero. A little more wear on a car is ignored, because it comes without any action.</summary>
    public bool CanBeZero => To >= 0 && (From <= 0 || Item.StartsWith(Ledger.Wear, StringComparison.Ordinal));

    public Entry Negated => new(Item, -To, -From);

    public static Entry[] Add(IEnumerable<Entry> entries) => [.. entries.GroupBy(static entry => entry.Item)
        .Select(static item => new Entry(item.Key, item.Sum(static entry => entry.From), item.Sum(static entry => entry.To)))];

    /// <summary>Merges alternatives into one range for each item, from the least to the most of it.</summary>
    public static Entry[] Blur(IReadOnlyCollection<Entry[]> alternatives) => [.. alternatives.SelectMany(static alternative => alternative).Select(static entry => entry.Item).Distinct()
        .Select(item => new Entry(item, alternatives.Min(alternative => alternative.Where(entry => entry.Item == item).Sum(static entry => entry.From)), alternatives.Max(alternative => alternative.Where(entry => entry.Item == item).Sum(static entry => entry.To))))];

    public override string ToString() => From == To ? FormattableString.Invariant($"{From:+0.##;-0.##;0} {Item}") : FormattableString.Invariant($"{From:+0.##;-0.##;0}..{To:+0.##;-0.##;0} {Item}");
}

/// <summary>What the player was told that something costs or brings. All of it happens, and once, or nothing does.</summary>
internal sealed record Transaction(string Reason, params Entry[] Entries)
{
    /// <summary>Alternatives, of which one is added at random.</summary>
    public IReadOnlyList<Entry[]> Alternatives { get; init; } = [[]];

    public static Transaction Price(string reason, IEnumerable<ItemAmount> costs) => new(reason, [.. costs.Select(static cost => new Entry(cost.ItemName, -cost.Amount, -cost.Amount))]);
    public static Transaction Gift(string reason, IEnumerable<ItemAmount> items) => new(reason, [.. items.Select(static item => new Entry(item.ItemName, item.Amount, item.Amount))]);

    /// <summary>Something that the missions count.</summary>
    public static Transaction Count(MissionTriggerType trigger) => new("missions", new Entry(Ledger.NameCount(trigger), 1, 1));

    /// <summary>Merges the alternatives: after many boxes were opened at once, there are too many combinations to try each.</summary>
    public Transaction MergeAlternatives() => new(Reason, [.. Entries, .. Entry.Blur(Alternatives)]);
}

/// <summary>Tracks what each player has on disk, where it would survive a crash, and looks for an explanation of each change.</summary>
internal sealed class Ledger(SimulatedWorld world)
{
    public const string Wear = "wear of ";

    private readonly LocalStateFileStorage _files = new(world.Disk, world.Clock);
    private readonly Dictionary<string, Snapshot> _snapshots = [];

    public DuelStakes DuelStakes { get; } = new(world);

    /// <summary>Players whose file was written since the previous check.</summary>
    public HashSet<Player> Changed { get; } = [];

    /// <summary>Returns the player's data as stored at the previous check.</summary>
    public DataWrapper? Find(Player player) => _snapshots.GetValueOrDefault(player.Id)?.Stored;

    /// <summary>Makes the next check accept what the player has, after a set-up that needs no explanation.</summary>
    public void Forget(Player player) => _snapshots.Remove(player.Id);

    /// <summary>Logs all changes, and returns those that nothing explains.</summary>
    public IEnumerable<string> Close(IReadOnlyCollection<PlayerAction> actions, bool hadFaults)
    {
        Changed.Clear();
        var time = world.Clock.TakeRange();
        foreach (var (player, profile) in world.Players.SelectMany(static player => player.Profiles.Select(profile => (player, profile))))
        {
            var before = _snapshots.GetValueOrDefault(profile);
            var now = Read(player, profile);
            var gains = (player as ScreenPlayer)?.TakeGains(profile, now.Stored) ?? [];
            var stakes = world.OfferedStakes.Take(profile, now.Stored.Record?.Match?.MatchId);
            if (before is null) continue;
            Entry[] changes = [.. now.Items.Keys.Union(before.Items.Keys).Select(item => (Item: item, Amount: now.Items.GetValueOrDefault(item) - before.Items.GetValueOrDefault(item)))
                .Where(static change => change.Amount != 0).Select(static change => new Entry(change.Item, change.Amount, change.Amount))];
            if (changes is not []) world.Log($"   {player}: {Write(changes)}");
            if (now.Items.FirstOrDefault(static item => item.Value < 0).Key is { } debt) yield return $"{player} has {now.Items[debt]} {debt}";

            if (PassiveChanges.FindRepeatedPrize(before.Stored, now.Stored) is { } prize) yield return $"{player} was paid twice for the season's place in {prize}";

            var expected = actions.Where(action => action.Game == profile).SelectMany(static action => action.Transactions.Select(transaction => (Transaction: transaction, action.Outcome))).Concat(gains).ToArray();
            if (expected.Count(static transaction => transaction.Transaction.Alternatives.Count > 1) > 2) expected = [.. expected.Select(static transaction => (transaction.Transaction.MergeAlternatives(), transaction.Outcome))];
            Transaction[] otherTransactions = [.. PassiveChanges.GetSeasons(before.Stored.Record!, now.Stored.Record!, time), .. PassiveChanges.GetLateVictory(before.Stored), .. DuelStakes.GetTransactions(player, profile, before.Stored, now.Stored, stakes)];
            var automatic = PassiveChanges.GetEntries(before, now, time, [.. expected.Select(static transaction => transaction.Transaction).Concat(otherTransactions).SelectMany(static transaction => transaction.Entries)]);
            var unexplained = GetRemainders([.. changes, .. automatic.Select(static entry => entry.Negated)], [.. expected, .. otherTransactions.Select(static transaction => (transaction, (bool?)null))], hadFaults);
            if (player == world.Screen ? !unexplained.Any(remainder => PageNumbers.Explain(DuelStakes.RemoveStakes(player, remainder, stakes), actions.Where(action => action.Game == profile))) : !DuelStakes.CanExplain(player, unexplained, stakes))
                yield return $"{player}: {Write(changes)}; expected: {string.Join("; ", expected.Select(static transaction => $"{transaction.Transaction.Reason} ({Write(transaction.Transaction.Entries)})"))}";
            if (now != before) now.TurnBackTimers(world.Clock.Now); // the data of other players keeps its times until the back end reads it again
        }
    }

    public static string NamePart(CarState car, CarUpgradeBalance upgrade) => $"{upgrade.Name} in {car.ExternalId}";
    public static string NamePaint(CarState car, Customize look) => $"{look.PaintColor} on {car.ExternalId}";
    public static string NameCount(MissionTriggerType trigger) => $"counted as {trigger}";
    public static string NameWear(CarState car) => $"{Wear}{car.ExternalId}";

    /// <summary>Returns the wear in percent. A repair counts from its start.</summary>
    public static decimal GetWear(CarState car) => Math.Round(100 - (decimal)Math.Max(car.DurabilityState.DurabilityPercentage, car.DurabilityState.RefreshableDurabilityPercentage) * 100, 3);

    /// <summary>Returns the player's data as stored now. Changes since the previous check still have to be explained.</summary>
    public DataWrapper? ReadStored(Player player) => Find(player) is { } known && _snapshots[player.Id].File == world.Disk.Peek(player.Id) ? known : _files.Load(player.Id, static stored => stored);

    public bool IsInDuel(Player player) => ReadStored(player)?.Record?.Match is not null;

    /// <summary>Whether any player was in a duel at the previous check, in any profile.</summary>
    public bool IsAnybodyInDuel => _snapshots.Values.Any(static known => known.Stored.Record?.Match is not null);

    /// <summary>
    /// Returns what the transactions leave unexplained, for each combination that is possible: completed ones are included, refused
    /// ones are not, and those with an unknown outcome may be.
    /// </summary>
    private static IEnumerable<Entry[]> GetRemainders(Entry[] changes, (Transaction Transaction, bool? IsDone)[] transactions, bool hadFaults)
    {
        if (transactions is not [var (transaction, isDone), .. var otherTransactions]) return [Entry.Add(changes)];
        var without = isDone != true ? GetRemainders(changes, otherTransactions, hadFaults) : [];
        return isDone == false && !hadFaults ? without
            : without.Concat(transaction.Alternatives.SelectMany(drawn => GetRemainders([.. changes, .. transaction.Entries.Concat(drawn).Select(static entry => entry.Negated)], otherTransactions, hadFaults)));
    }

    private Snapshot Read(Player player, string profile)
    {
        if (_snapshots.TryGetValue(profile, out var known) && known.File == FindFile()) return known;
        Changed.Add(player);
        var items = new Dictionary<string, decimal>();
        var stored = _files.Load(profile, static stored => stored)!;
        foreach (var item in stored.Player!.State.Inventory.Items) Add(item.ItemName, item.Amount);
        foreach (var car in stored.Cars.Select(static car => car.State)) AddCar(car);
        foreach (var token in stored.Record?.Tokens ?? []) Add(token.Name, 1);
        foreach (var stake in DuelStakes.GetStakes(stored).Where(static stake => stake.Amount > 0)) Add(stake.ItemName, stake.Amount);
        foreach (var (trigger, count) in stored.Record?.Counters.Where(static counter => counter.Key != MissionTriggerType.LaunchGame) ?? []) Add(NameCount(trigger), count);
        // A ticket that may still be refunded does not count towards missions yet.
        foreach (var stake in DuelStakes.GetStakes(stored).Where(static stake => Array.Exists(PassiveChanges.Tickets, kind => kind.TicketItem.Name == stake.ItemName))) Add(NameCount(MissionTriggerType.SpendTicket), -stake.Amount);
        foreach (var unlock in stored.Player.State.GrantedUnlocks.Distinct()) Add($"the unlock {unlock}", 1);
        return _snapshots[profile] = new(FindFile(), stored, items, stored.Player.State.TicketStorages.Select(JObject.FromObject)
            .ToDictionary(static storage => storage.Value<string>("_ticketConfigName")!, static storage => storage.Value<DateTime>("_lastUpdateTime")));

        // A crash may have left only the backup copy, and so does loading a damaged file, which sets it aside.
        byte[]? FindFile() => world.Disk.Peek(profile) ?? world.Disk.Peek(profile + ".last");

        void Add(string item, decimal amount) => items[item] = items.GetValueOrDefault(item) + amount;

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

/// <summary>What a player had at the previous check.</summary>
/// <param name="TicketTimers">For each kind of ticket, when the next one began to regenerate.</param>
internal sealed record Snapshot(byte[]? File, DataWrapper Stored, Dictionary<string, decimal> Items, Dictionary<string, DateTime> TicketTimers)
{
    /// <summary>Moves the start times back, as the back end does after its clock was set back.</summary>
    public void TurnBackTimers(DateTime now)
    {
        foreach (var kind in PassiveChanges.Tickets)
            while (TicketTimers[kind.Name] - now >= kind.TicketRestoreDuration) TicketTimers[kind.Name] -= kind.TicketRestoreDuration;
    }
}
