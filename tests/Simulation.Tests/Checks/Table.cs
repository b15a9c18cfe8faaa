using Q2X.Server.Embedded;
using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>Where duels are made and bet on. What lies there is its player's until the duel is decided; then one wins what the other has lost.</summary>
internal sealed class Table(Town world)
{
    /// <summary>Who has looked for a duel may be found so much later, and be out of it at once.</summary>
    private static readonly TimeSpan SearchTimeout = TimeSpan.FromMinutes(1);

    private readonly HashSet<Player> _participants = [], _rivals = [];
    private TimeSpan _lastCheck;

    /// <summary>What all guests together may have won: more than one sum while nobody knows what was done.</summary>
    private Entry[][] _sums = [[]];

    private static GameBalance Balance => TestContent.Balance.Get<GameBalance>();

    /// <summary>Also the ticket for a race that has not begun.</summary>
    public static IEnumerable<ItemAmount> GetStakes(DataWrapper stored)
    {
        if (stored.Record?.Match is { } match)
        {
            yield return match.Price;
            if (match is { IsForStakes: true, Phase: not MatchPhase.Entered })
                foreach (var bank in stored.Player!.State.StakesState.CurrentBank) yield return new(Balance.GetItem(bank.ItemName), bank.Amount / 2);
        }
        if (stored.Record?.OpenRace is { HasBegun: false } race) yield return Races.GetPrice(race.Details.RaceMode);
    }

    /// <summary>What a duel may bring besides what the two have staked.</summary>
    public IEnumerable<Deal> GetDeals(Player player, string profile, DataWrapper before, DataWrapper after)
    {
        var match = before.Record?.Match ?? after.Record?.Match;
        if (match is not null || player.LastSearch + SearchTimeout > _lastCheck) _participants.Add(player);
        else if (!_participants.Contains(player)) yield break;
        if (match is { IsAmongPlayers: true }) _rivals.Add(player);

        // Whoever stops his game in its race has lost it.
        if (match is not { IsAmongPlayers: true } && !world.Strip.IsCalledOff(match?.MatchId)) yield return player.HasMetRival
            ? new("a duel with a driver", new Entry("soft", -500, 500), new Entry("hard", -3, 3), new Entry("ticket_duel", -1, 0))
            : new("a driver whom he never saw", new Entry("soft", 0, 500), new Entry("hard", 0, 3));
        foreach (var result in world.Strip.TakeResults(profile, after.Record?.Match?.MatchId))
        {
            var config = Balance.Cars.First(model => model.AssetName == result.Car).ClassRarityParams.PvpConfig;
            yield return Deal.Gift("a duel for a ticket", [new(Balance.GetItem("ticket_duel"), -config.TicketCost), .. new RewardGenerator(new(1)).Generate(result.IsWon ? config.WinReward : config.LoseReward)]);
        }
    }

    /// <param name="unexplained">Of a change, what no deal explains.</param>
    /// <returns>Whether it is nothing, or can come from the table. Nobody pays there for a duel that he never saw.</returns>
    public bool Takes(Player player, IEnumerable<Entry[]> unexplained)
    {
        var isExplained = unexplained.Any(static remainder => Array.TrueForAll(remainder, static entry => entry.IsNothing));
        if (isExplained && !_rivals.Contains(player) || !_participants.Contains(player)) return isExplained;
        var stakes = Limit(unexplained.Where(static remainder => Array.TrueForAll(remainder, static entry => entry.IsNothing || entry.Item is "soft" or "hard"))
            .Select(static remainder => Array.FindAll(remainder, static entry => entry.Item is "soft" or "hard"))
            .Where(stake => player.HasMetRival || Array.TrueForAll(stake, static entry => entry.Max >= 0)));
        if (stakes is []) return false;
        _sums = Limit(_sums.SelectMany(_ => stakes, static (sum, stake) => Entry.Add([.. sum, .. stake])));
        return true;
    }

    /// <summary>What somebody with screens bets stands on his pages alone, and may be all that he has.</summary>
    /// <returns>What cannot come from there.</returns>
    public Entry[] TakeStakes(Player player, Entry[] remainder) => _participants.Contains(player) ? Array.FindAll(remainder, static entry => entry.Item is not ("soft" or "hard" or "ticket_duel")) : remainder;

    public static IEnumerable<string> Weigh(Evening run)
    {
        var (table, world) = (run.Ledger.Table, run.Town);
        table._lastCheck = world.Time;
        if (run.Ledger.IsAnybodyInDuel) yield break;
        var isKnown = world.Screen is not { } screen || !table._participants.Contains(screen);
        var sums = table._sums;
        table._sums = [[]];
        table._participants.Clear();
        table._rivals.Clear();
        foreach (var player in world.Players) player.HasMetRival = false;
        if (isKnown && !Array.Exists(sums, static sum => Array.TrueForAll(sum, static entry => entry.IsNothing))) yield return $"All players together have won {string.Join(", or ", sums.Select(Write))}";
    }

    public static IEnumerable<string> FindOpen(Evening run) => run.Town.Players
        .Where(run.Ledger.IsInDuel).Select(static player => $"{player} is still in a duel");

    /// <summary>What got lost on its way comes again after half a minute.</summary>
    public static IEnumerable<string> FindWaiting(Evening run) => run.Town.Players
        .Where(player => !run.Town.RunUntil(() => !Duels.IsAtTable(player) || run.Ledger.IsInDuel(player), 40)).Select(static player => $"{player} waits for the race of a duel that is over");

    /// <summary>Where there are too many ways to look at each, it is anything between the least and the most.</summary>
    private static Entry[][] Limit(IEnumerable<Entry[]> alternatives) => alternatives.DistinctBy(Write).ToArray() is var all && all.Length > 30 ? [Entry.Blur(all)] : all;

    private static string Write(Entry[] entries) => string.Join(", ", entries.AsEnumerable());
}
