using Q2X.Server.Embedded;
using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;

namespace QVX.Evenings;

/// <summary>Where duels are made and bet on. What lies there is its player's until the duel is decided; then one wins what the other has lost.</summary>
internal sealed class Table(Town town)
{
    /// <summary>Who has looked for a duel may be found so much later, and be out of it at once.</summary>
    private static readonly TimeSpan Search = TimeSpan.FromMinutes(1);

    private readonly HashSet<Player> _guests = [], _rivals = [];
    private TimeSpan _weighed;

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
    public IEnumerable<Deal> GetDeals(Player player, string game, DataWrapper before, DataWrapper after)
    {
        var match = before.Record?.Match ?? after.Record?.Match;
        if (match is not null || player.LastSearch + Search > _weighed) _guests.Add(player);
        else if (!_guests.Contains(player)) yield break;
        if (match is { IsAmongPlayers: true }) _rivals.Add(player);

        // Whoever stops his game in its race has lost it.
        if (match is not { IsAmongPlayers: true } && !town.Strip.IsCalledOff(match?.MatchId)) yield return player.HasMetRival
            ? new("a duel with a driver", new Entry("soft", -500, 500), new Entry("hard", -3, 3), new Entry("ticket_duel", -1, 0))
            : new("a driver whom he never saw", new Entry("soft", 0, 500), new Entry("hard", 0, 3));
        foreach (var result in town.Strip.TakeResults(game, after.Record?.Match?.MatchId))
        {
            var config = Balance.Cars.First(model => model.AssetName == result.Car).ClassRarityParams.PvpConfig;
            yield return Deal.Gift("a duel for a ticket", [new(Balance.GetItem("ticket_duel"), -config.TicketCost), .. new RewardGenerator(new(1)).Generate(result.IsWon ? config.WinReward : config.LoseReward)]);
        }
    }

    /// <param name="rests">Of a change, what no deal explains.</param>
    /// <returns>Whether it is nothing, or can come from the table. Nobody pays there for a duel that he never saw.</returns>
    public bool Takes(Player player, IEnumerable<Entry[]> rests)
    {
        var isExplained = rests.Any(static rest => Array.TrueForAll(rest, static entry => entry.IsNothing));
        if (isExplained && !_rivals.Contains(player) || !_guests.Contains(player)) return isExplained;
        var stakes = Limit(rests.Where(static rest => Array.TrueForAll(rest, static entry => entry.IsNothing || entry.Thing is "soft" or "hard"))
            .Select(static rest => Array.FindAll(rest, static entry => entry.Thing is "soft" or "hard"))
            .Where(stake => player.HasMetRival || Array.TrueForAll(stake, static entry => entry.To >= 0)));
        if (stakes is []) return false;
        _sums = Limit(_sums.SelectMany(_ => stakes, static (sum, stake) => Entry.Add([.. sum, .. stake])));
        return true;
    }

    /// <summary>What somebody with screens bets stands on his pages alone, and may be all that he has.</summary>
    /// <returns>What cannot come from there.</returns>
    public Entry[] TakeStakes(Player player, Entry[] rest) => _guests.Contains(player) ? Array.FindAll(rest, static entry => entry.Thing is not ("soft" or "hard" or "ticket_duel")) : rest;

    public static IEnumerable<string> Weigh(Evening evening)
    {
        var (table, town) = (evening.Ledger.Table, evening.Town);
        table._weighed = town.Time;
        if (evening.Ledger.IsAnybodyInDuel) yield break;
        var isKnown = town.Screen is not { } screen || !table._guests.Contains(screen);
        var sums = table._sums;
        table._sums = [[]];
        table._guests.Clear();
        table._rivals.Clear();
        foreach (var player in town.Players) player.HasMetRival = false;
        if (isKnown && !Array.Exists(sums, static sum => Array.TrueForAll(sum, static entry => entry.IsNothing))) yield return $"All players together have won {string.Join(", or ", sums.Select(Write))}";
    }

    public static IEnumerable<string> FindOpen(Evening evening) => evening.Town.Players
        .Where(evening.Ledger.IsInDuel).Select(static player => $"{player} is still in a duel");

    /// <summary>What got lost on its way comes again after half a minute.</summary>
    public static IEnumerable<string> FindWaiting(Evening evening) => evening.Town.Players
        .Where(player => !evening.Town.RunUntil(() => !Duels.IsAtTable(player) || evening.Ledger.IsInDuel(player), 40)).Select(static player => $"{player} waits for the race of a duel that is over");

    /// <summary>Where there are too many ways to look at each, it is anything between the least and the most.</summary>
    private static Entry[][] Limit(IEnumerable<Entry[]> ways) => ways.DistinctBy(Write).ToArray() is var all && all.Length > 30 ? [Entry.Blur(all)] : all;

    private static string Write(Entry[] entries) => string.Join(", ", entries.AsEnumerable());
}
