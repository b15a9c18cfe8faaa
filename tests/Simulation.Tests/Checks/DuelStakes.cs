using Q2X.Server.Embedded;
using QVX.BackEnd;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Items;
using QVX.Tests.Session;

namespace QVX.Simulation;

/// <summary>Tracks the stakes in duels. They belong to the players until the duel is decided; then one wins what the other loses.</summary>
internal sealed class DuelStakes(SimulatedWorld world)
{
    /// <summary>For how long after a search a player may still be matched, and leave the duel at once.</summary>
    private static readonly TimeSpan SearchTimeout = TimeSpan.FromMinutes(1);

    private readonly HashSet<Player> _participants = [], _rivals = [];
    private TimeSpan _lastCheck;

    /// <summary>What all participants together may have won. There are several alternatives while the outcome of actions is unknown.</summary>
    private Entry[][] _sums = [[]];

    private static GameBalance Balance => TestContent.Balance.Get<GameBalance>();

    /// <summary>Returns what the player has staked, including the ticket for a race that has not begun.</summary>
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

    /// <summary>Returns what a duel may bring besides the two players' stakes.</summary>
    /// <param name="stakes">What the player has offered, by <see cref="OfferedStakes"/>.</param>
    public IEnumerable<Transaction> GetTransactions(Player player, string profile, DataWrapper before, DataWrapper after, Entry[] stakes)
    {
        var match = before.Record?.Match ?? after.Record?.Match;
        if (match is not null || player.LastSearch + SearchTimeout > _lastCheck) _participants.Add(player);
        else if (!_participants.Contains(player)) yield break;
        if (match is { IsAmongPlayers: true } || player.HasMetPlayer) _rivals.Add(player); // a duel may begin and end between two checks

        // A player who stops the game during the race has lost it. A duel with another player may be followed by one with an AI driver before the next check.
        if (player.HasMetDriver || match is not { IsAmongPlayers: true } && !world.DuelHost.IsCancelled(match?.MatchId)) yield return player.HasMetRival
            ? new("a duel with a computer driver", [.. stakes, new("ticket_duel", -1, 0)])
            : new("a duel that was never shown", [.. stakes.Select(static stake => stake with { From = 0 }), new("ticket_duel", 0, 1)]); // one regenerates while another is staked
        yield return new("tickets for duels", new Entry(Ledger.NameCount(MissionTriggerType.SpendTicket), 0, 10));
        foreach (var result in world.DuelHost.TakeResults(profile, after.Record?.Match?.MatchId))
        {
            var count = Transaction.Count(MissionTriggerType.CompletePvpDuels);
            yield return result.IsWon ? count with { Entries = [.. count.Entries, .. Transaction.Count(MissionTriggerType.WinRace).Entries] } : count;
            var config = Balance.Cars.First(model => model.AssetName == result.Car).ClassRarityParams.PvpConfig;
            yield return Transaction.Gift("a duel for a ticket", [new(Balance.GetItem("ticket_duel"), -config.TicketCost), .. new RewardGenerator(new(1)).Generate(result.IsWon ? config.WinReward : config.LoseReward)]);
        }
    }

    /// <param name="unexplained">Alternatives for the part of a change that nothing explains.</param>
    /// <param name="offered">What the player has offered, by <see cref="OfferedStakes"/>.</param>
    /// <returns>Whether nothing is left to explain, or the rest can come from a duel. Nobody pays for a duel that they were never shown.</returns>
    public bool CanExplain(Player player, IEnumerable<Entry[]> unexplained, Entry[] offered)
    {
        var isExplained = unexplained.Any(static remainder => Array.TrueForAll(remainder, static entry => entry.CanBeZero));
        if (isExplained && !_rivals.Contains(player) || !_participants.Contains(player)) return isExplained;
        var stakes = Limit(unexplained.Where(static remainder => Array.TrueForAll(remainder, static entry => entry.CanBeZero || entry.Item is "soft" or "hard"))
            .Select(static remainder => Array.FindAll(remainder, static entry => entry.Item is "soft" or "hard"))
            .Where(stake => Array.TrueForAll(stake, change => change.CanBeZero || Array.Exists(offered, most => most.Item == change.Item && change.From <= most.To && change.To >= most.From)))
            .Where(stake => player.HasMetRival || Array.TrueForAll(stake, static entry => entry.To >= 0)));
        if (stakes is []) return false;
        _sums = Limit(_sums.SelectMany(_ => stakes, static (sum, stake) => Entry.Add([.. sum, .. stake])));
        return true;
    }

    /// <summary>Removes what a player with screens may have lost in a duel, which may be all that they have, and what they may have won.</summary>
    /// <param name="offered">What the player has offered, by <see cref="OfferedStakes"/>.</param>
    /// <returns>What cannot come from a duel.</returns>
    public Entry[] RemoveStakes(Player player, Entry[] remainder, Entry[] offered) => !_participants.Contains(player) ? remainder
        : Array.FindAll(remainder, change => change.Item is not ("soft" or "hard" or "ticket_duel") || change.From > (Array.Find(offered, most => most.Item == change.Item)?.To ?? 0));

    public static IEnumerable<string> FindImbalance(SimulationRun run)
    {
        var (duels, world) = (run.Ledger.DuelStakes, run.World);
        duels._lastCheck = world.Time;
        foreach (var player in world.Players) player.HasMetDriver = false;
        if (run.Ledger.IsAnybodyInDuel) yield break;
        var isKnown = world.Screen is not { } screen || !duels._participants.Contains(screen);
        var sums = duels._sums;
        duels._sums = [[]];
        duels._participants.Clear();
        duels._rivals.Clear();
        foreach (var player in world.Players) player.HasMetRival = player.HasMetPlayer = false;
        if (isKnown && !Array.Exists(sums, static sum => Array.TrueForAll(sum, static entry => entry.CanBeZero))) yield return $"All players together have won {string.Join(", or ", sums.Select(Write))}";
    }

    /// <summary>The back end waits five minutes for a race that has no result, and the betting may have taken as long.</summary>
    public static IEnumerable<string> FindEndlessDuels(SimulationRun run) => run.World.Players
        .Where(player => !run.World.RunUntil(() => !run.Ledger.IsInDuel(player), 200)).Select(static player => $"{player} is still in a duel");

    /// <summary>Returns players whose game has given up a duel although its race takes place.</summary>
    public static IEnumerable<string> FindWronglyFailed(SimulationRun run)
    {
        foreach (var player in run.World.Players)
        {
            if (player.FailedDuels.Exists(run.World.DuelHost.HasRace)) yield return $"{player} was told that there is no duel, and loses its race";
            player.FailedDuels.Clear();
        }
    }

    /// <summary>Events that were lost are sent again after half a minute. After a restart of the server, several lost calls may delay the sign-in.</summary>
    public static IEnumerable<string> FindWaiting(SimulationRun run) => run.World.Players
        .Where(player => !run.World.RunUntil(() => !Duels.IsWaitingForRace(player) || run.Ledger.IsInDuel(player), 100)).Select(static player => $"{player} waits for the race of a duel that is over");

    /// <summary>Merges the alternatives when there are too many to try each.</summary>
    private static Entry[][] Limit(IEnumerable<Entry[]> alternatives) => alternatives.DistinctBy(Write).ToArray() is var all && all.Length > 30 ? [Entry.Blur(all)] : all;

    private static string Write(Entry[] entries) => string.Join(", ", entries.AsEnumerable());
}
