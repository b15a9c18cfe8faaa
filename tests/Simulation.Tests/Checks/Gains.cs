/*
 * Works out, from a serialized call and the player's game as stored at that moment, which gains
 * the call may bring. `Find` decodes the payload, loads the stored game and hands both to a switch
 * that builds one or more `Gain` records for each kind of call. Each `Gain` pairs a `Transaction`
 * with a test that is run later on newer stored data. `Find` has to run before the call takes
 * effect, because a reward already stored as claimed, or a race already begun, yields nothing.
 * `GetVictory` is also usable alone, with any function that opens rewards.
 */
using Newtonsoft.Json.Linq;
using Q2X.Server.Embedded;
using QVX.BackEnd;
using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Orvane;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.Cloud.Shared.Remote.Serializer;
using QVX.Cloud.Shared.Workshop.Call;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Rewards;
using QVX.SerializationData.Items;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>Something that a call of a player with screens may bring.</summary>
/// <param name="Cause">The same for calls that bring it only once, such as a retry.</param>
/// <param name="IsDone">From what is stored later: true if the player must have received it, false if not, null if it is not known.</param>
internal sealed record Gain(string Cause, Transaction Transaction, Func<DataWrapper, bool?> IsDone);

/// <summary>
/// Determines from the game's content what a call may bring. Players without screens note it themselves; a player with screens is
/// given what they have pressed, and nothing else.
/// </summary>
internal static class Gains
{
    private static readonly IMethodSerializer Wire = RemoteProtocol.CreateRemoteSerializer();

    private static GameBalance Balance => TestContent.Balance.Get<GameBalance>();

    /// <summary>Returns a call, or the command that it sends.</summary>
    public static object? ReadCall(ReadOnlyMemory<byte> payload) =>
        Wire.Deserialize<object>(new MemoryStream(payload.ToArray(), writable: false)) is var call && call is AggregateCommandEnvelop envelope ? envelope.Command : call;

    public static IEnumerable<Gain> Find(SimulatedWorld world, string playerId, ReadOnlyMemory<byte> payload)
    {
        // For an aggregate command this is the inner command, not its envelope, so the type tests
        // here and in the switch can name commands directly.
        var call = ReadCall(payload);
        // Keeps other calls from loading a stored game. A type handled in the switch below must be
        // listed here too, or its case is never reached.
        if (call is not (CreateShopOrderCall or ApplyLocalRaceResultCall or StartLocalRaceCall or BeginLocalRaceCall or StartCarUpgradeCall or StartCarCustomizeCall or StartCarMaintenanceCall or ClaimMissionRewardCommand or ClaimDailyRewardCommand or GrantUnlockCommand)) return [];
        var stored = new StoredPlayer(playerId);
        stored.Clock.Now = world.Core.Now;
        stored.Load(new(world.Disk, world.Clock), world.Core.Setup);
        return stored.Game?.State is { } game ? Find(call, game, stored.Record) : [];
    }

    /// <summary>
    /// A guard that fails falls through to the empty default, so a claim of a claimed reward or a
    /// result for another race brings nothing. A replay's verdict takes precedence over the winner
    /// named in the result. Repainting a car from red to blue gives +1 for blue and -1 for red,
    /// while a car without a colour gives only the +1. A mission claim can be judged only while
    /// `MissionsDay` is unchanged; after that, the answer is null. A daily reward answers true or
    /// null, never false.
    /// </summary>
    private static IEnumerable<Gain> Find(object call, GameContext game, PlayerRecord record) => call switch
    {
        CreateShopOrderCall { ShopOrder: { OrderId: { } id } order } => FindPurchase(order, id, game),
        ApplyLocalRaceResultCall { RaceResult: { } result } when record.OpenRace is { } race && race.Details.RaceId == result.RaceId => FindPrizes(race, race.Replay?.Success ?? result.Winner == game.PlayerId, game),
        StartLocalRaceCall { RaceDetails: { } race } => [.. Races.Enter(race.RaceMode).Select(entering => new Gain($"entering race {race.RaceId}", entering, static _ => null))],
        BeginLocalRaceCall when record.OpenRace is { HasBegun: false } race && Races.GetPrice(race.Details.RaceMode).Amount > 0 => [new($"the ticket of race {race.Details.RaceId}", Transaction.Count(MissionTriggerType.SpendTicket), static _ => null)],
        StartCarUpgradeCall job when FindCar(game, job.CarObjectId) is { } car => [MayBring(new("an upgrade", new Entry(Ledger.NamePart(car, car.Balance.Upgrades.First(upgrade => upgrade.Name == job.UpgradeId)), 1, 1)))],
        StartCarCustomizeCall job when FindCar(game, job.CarObjectId) is { } car && job.Customization.PaintColor != car.Customization.PaintColor => [MayBring(new("a colour",
        [
            .. ((Customize[])[job.Customization]).Where(static look => look.PaintColor is not null).Select(look => new Entry(Ledger.NamePaint(car, look), 1, 1)),
            .. ((Customize[])[car.Customization]).Where(static look => look.PaintColor is not null).Select(look => new Entry(Ledger.NamePaint(car, look), -1, -1)),
        ]))],
        StartCarMaintenanceCall job when FindCar(game, job.CarObjectId) is { } car => [MayBring(new("a service", new Entry(Ledger.NameWear(car), GetRepair(car, job.MaintenanceType), GetRepair(car, job.MaintenanceType))))],
        ClaimMissionRewardCommand when ReadName(call) is var name && game.PlayerState.MissionsState.Find(name) is { Claimed: false } && Array.Find(Balance.Missions, mission => mission.Name == name) is { } mission =>
            [new(name, Give(name, [.. mission.Reward, mission.ProgressReward]), after => after.Record!.MissionsDay == record.MissionsDay ? after.Player!.State.MissionsState.Find(name)?.Claimed : null)],
        ClaimDailyRewardCommand when ReadName(call) is var name && !game.PlayerState.MissionsState.ClaimedDailyRewards.Contains(name) && Array.Find(Balance.DailyMissionsRewards, reward => reward.Name == name) is { } step =>
            [new(name, Give(name, step.Reward), after => after.Player!.State.MissionsState.ClaimedDailyRewards.Contains(name) ? true : null)],
        GrantUnlockCommand { UnlockName: { } unlock } => [MayBring(new("an unlock", new Entry($"the unlock {unlock}", 1, 1)))],
        _ => [],
    };

    /// <summary>
    /// The cause is the text of the entries, such as "+1 the unlock X", so two calls with equal
    /// effects share one cause. The outcome stays unknown, which lets the ledger accept the change
    /// whether it happened or not.
    /// </summary>
    private static Gain MayBring(Transaction transaction) => new(string.Join(", ", transaction.Entries.AsEnumerable()), transaction, static _ => null);

    /// <summary>
    /// Only the first entry is used, with items before bundles and bundles before containers, so
    /// the order must not be empty. A dealer's car gives a single gain, whatever the quantity, and
    /// no purchase count.
    /// </summary>
    private static IEnumerable<Gain> FindPurchase(OrvaneShopOrder order, string id, GameContext game)
    {
        var (offer, count) = order.Items.Select(static entry => (entry.ShopItemId, entry.Quantity)).Concat(order.Bundles.Select(static entry => (entry.ShopBundleId, entry.Quantity)))
            .Concat(order.Containers.Select(static entry => (entry.ShopContainerId, entry.Quantity))).First();
        var prices = new Prices(game, TestContent.City);
        if (Array.Find(Balance.CarDealerCars, car => car.Name == offer) is { } car)
        {
            yield return new($"order {id}", new(offer, new Entry(car.Car.Id, 1, 1)), IsDone);
            yield break;
        }
        // The part of the name before "@" identifies the shop offer, while the full name is passed
        // on to describe the contents.
        var contents = Shop.Describe(offer, prices.Scale(TestContent.City.ShopOffers.First(known => known.Name == offer.Split('@')[0]).Gives), prices);
        yield return new($"order {id}", Transaction.Count(MissionTriggerType.BuyAnyItem), IsDone);
        // The index makes each copy a separate cause. An order 7 with quantity 3 gives "order 7"
        // for the mission count, then "order 7, 0" to "order 7, 2" for the contents.
        for (var i = 0; i < count; i++) yield return new($"order {id}, {i}", contents, IsDone);

        // Never null: a stored order id means that everything in the order was received, and a
        // missing one that nothing was.
        bool? IsDone(DataWrapper after) => after.Record!.OrderIds.Contains(id);
    }

    /// <summary>Returns the prizes of a race, with the campaign's reward for a victory, which may be paid later.</summary>
    private static IEnumerable<Gain> FindPrizes(OpenRace race, bool isWon, GameContext game)
    {
        // Rewards are drawn from a copy of the random state, so predicting them does not advance
        // the game's own.
        var (id, rewards) = (race.Details.RaceId, new RewardGenerator(game.Rand.Clone()));
        var car = game.PlayerContext.FindCarObjectById(race.Details.Players![0].CarObjectId)!.State;
        if (isWon) yield return new($"victory {id}", Transaction.Count(MissionTriggerType.WinRace), IsSettled);
        // Outside the campaign a defeat is also given a prize, chosen by `isWon`; a lost campaign
        // race brings nothing. The campaign reward can be denied: a settled race that is not
        // finished answers false.
        if (race.Campaign is not { } place) yield return new($"race {id}", Races.GetPrize(game, race.Details.RaceMode, car.Balance.CarClass, isWon), IsSettled);
        else if (isWon) yield return new($"race {id}", GetVictory(game.PlayerState, place, rewards.Generate), after => after.Record!.SettledRace is { } settled && settled.RaceId == id ? settled.IsFinished : null);

        // Another id in `SettledRace` proves nothing about this race, so the answer is then null
        // and not false.
        bool? IsSettled(DataWrapper after) => after.Record!.SettledRace?.RaceId == id ? true : null;
    }

    /// <summary>Returns the reward of a campaign race. The first victory also brings what the race unlocks and completes.</summary>
    /// <param name="open">Returns the contents of a reward.</param>
    public static Transaction GetVictory(PlayerState player, CampaignRace place, Func<RewardBalance?, IEnumerable<ItemAmount>> open)
    {
        var race = Balance.CampaignRaces.First(race => new CampaignRace(race) == place);
        // A race at or before the latest passed one pays only its recurring reward, without
        // completion rewards or unlock.
        if (place <= player.CampaignProgress.LatestPassedRace) return Give("a victory", open(race.RecurringReward));
        var later = Balance.CampaignRaces.Where(other => new CampaignRace(other) > place && other.CampaignChapter.CampaignClass == race.CampaignChapter.CampaignClass).ToArray();
        // With two chapters of three races in a class, race 2 of the first chapter pays only its
        // first-time reward, race 3 adds the chapter's completion, and the last race of the second
        // chapter adds both completions. Rewards that do not apply are null, which `open` must
        // accept.
        RewardBalance?[] won = [race.FirstTimeReward, later is [] ? race.CampaignChapter.CampaignClass.CompletionReward : null, Array.Exists(later, other => other.CampaignChapter == race.CampaignChapter) ? null : race.CampaignChapter.CompletionReward];
        var victory = Give("a first victory", [.. won.SelectMany(open)]);
        // The ledger counts each unlock once, so one that the player already has would show no
        // change and must not be expected.
        return race.GrantedUnlock is { Length: > 0 } unlock && !player.GrantedUnlocks.Contains(unlock) ? victory with { Entries = [.. victory.Entries, new($"the unlock {unlock}", 1, 1)] } : victory;
    }

    /// <summary>Tickets beyond the storage limit are not granted.</summary>
    private static Transaction Give(string reason, IEnumerable<ItemAmount> items) => new(reason, Entry.Add(items.Select(static item =>
        new Entry(item.ItemName, Array.Exists(PassiveChanges.Tickets, kind => kind.TicketItem.Name == item.ItemName) ? 0 : item.Amount, item.Amount))));

    /// <summary>
    /// Null makes the `is { } car` guards fail, so a job on an unknown car brings nothing.
    /// </summary>
    private static CarState? FindCar(GameContext game, string? id) => game.PlayerContext.FindCarObjectById(id)?.State;

    /// <summary>
    /// The change in wear, in percentage points: restoring to 0.8 leaves a wear of 20, so a car
    /// with a wear of 50 gets -30.
    /// </summary>
    private static decimal GetRepair(CarState car, MaintenanceType kind) => (decimal)(1 - Balance.GetMaintenanceForType(kind).RestoreToPercentage) * 100 - Ledger.GetWear(car);

    /// <summary>
    /// Takes the name from the command's JSON form, so both claim cases depend on the serialized
    /// member being called `_name`.
    /// </summary>
    private static string ReadName(object command) => JObject.FromObject(command).Value<string>("_name")!;
}
