using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.SerializationData.Items;
using QVX.Tests.Session;
using QVX.UI;
using SerializationData.Balance.Impl.Campaign;
using Vantra;

namespace QVX.Simulation;

internal static class Duels
{
    public static readonly ActionType[] Actions = [new("looks for a duel", 8, Search)];

    private static readonly TimeSpan LastMoment = TimeSpan.FromSeconds(1);

    /// <summary>A bet that was made in the last moment and takes this long arrives when the back end has already passed for the player.</summary>
    private static readonly TimeSpan MissedTurn = TimeSpan.FromSeconds(3.5);

    /// <summary>The search or duel that the player is in.</summary>
    private sealed class Session
    {
        public DuelMatch? Match { get; set; }
    }

    /// <summary>Whether a rival was found and the player waits for their race.</summary>
    public static bool IsWaitingForRace(Player player) => player.Do(() => player.GetSessionState<Session>().Match is { State: not null, IsRacing: false, HasLeft: false });

    /// <summary>Starts a search. The duel continues in the background, during other actions.</summary>
    private static async Task<bool?> Search(PlayerAction action)
    {
        var session = action.Player.GetSessionState<Session>();
        if (session.Match is not null || Races.IsBusy(action.Player)) return false;
        Services.Set<IRaceStarter>(new NoRaceStarter(action.Player));
        var starterCar = Services.User.Game.Cars.Find(static car => car.State.Balance.AssetName == "kettra_boxen"); // every player has one
        if (starterCar is not null && starterCar != Services.User.Game.CurrentCar) await Services.User.Execute(new QVX.Cloud.Shared.Game.Commands.PlayerSelectCarCommand(starterCar.Id));
        session.Match = new(action.Random.Next(8) == 0 ? RaceMode.PvP : RaceMode.PvPAnte);
        Play(action, session, session.Match).Forget();
        return true;
    }

    private static async Task Play(PlayerAction action, Session session, DuelMatch match)
    {
        var (player, random) = (action.Player, action.Random);
        var (framesPerBet, waitsForLastMoment) = (random.Next(2) == 0 ? 3 : 40, random.Next(3) == 0);
        player.NoteSearch();
        Services.Server.OnMatchingSuccess += (found, _, _) =>
        {
            if (!found.Success) return;
            player.HasMetRival = true; // at once: the game may be killed before the next frame
            if (Array.Exists(found.MatchedPlayerIds!, static rival => TestContent.City.FindDriver(rival.PlayerId) is not null)) player.HasMetDriver = true;
            else player.HasMetPlayer = true;
        };
        var (duel, journal) = (match.RunRemoteRace(), Services.User.Journal);
        Task<bool>? bet = null;
        while (!duel.IsCompleted && !match.HasLeft)
        {
            match.Poll();
            player.HasMetRival |= match.State is not null;
            if (match.Rival is null) player.NoteSearch();
            if (random.Next(match.Rival is null ? 400 : 60) == 0) player.Line.LoseEvents(TimeSpan.FromSeconds(1 + random.Next(4)));
            await Frame.Next();
            if (Services.User.Journal != journal)
            {
                await match.Leave(); // signing in closes all pages
                break;
            }
            if (random.Next(match.Rival is null ? 40 : framesPerBet) > 0 || bet is { IsCompleted: false } || waitsForLastMoment && match.State?.StakesPod?.EndOfTurn - Services.GetTime() > LastMoment) continue;
            // After a refused bet, players mostly give up.
            if (random.Next(match.Rival is null ? 20 : bet is { Result: false } ? 2 : 8) == 0) player.Log(await Leave() ? "leaves the duel" : "cannot leave the duel");
            else if (match.State?.StakesPod is { } bets && new DuelTable(bets, Services.User.Id!, Services.Balance) is { State: not ScreenState.WaitingOpponentBet } table)
            {
                if (waitsForLastMoment && random.Next(2) == 0) player.Line.HoldCalls(MissedTurn);
                bet = Bet(player, table, random);
            }
        }
        var error = duel.IsCompleted && !match.HasLeft ? await duel : null;
        if (duel.IsCompleted && !match.HasLeft) player.Log(error is null ? "races" : $"has no duel: {error} {match.State?.ErrorMessage?.Split('\n')[0]}");
        if (error is not null && !action.IsInterrupted && Services.User.Journal == journal) player.FailedDuels.Add(match.CurrentMatchId);
        if (error is not null) await match.Leave();
        session.Match = null;

        // On a slow connection, the race may begin before the answer.
        async Task<bool> Leave()
        {
            var leaving = match.Leave();
            while (!leaving.IsCompleted)
            {
                match.Poll();
                await Frame.Next();
            }
            return await leaving;
        }
    }

    /// <summary>Passes, calls or raises, within the limits that the table's buttons allow.</summary>
    /// <returns>False when the bet was refused.</returns>
    private static async Task<bool> Bet(Player player, DuelTable table, Random random)
    {
        var pending = table.CurrentStakeItem;
        var limit = pending.Amount > 0 && table.IsHardCurrencyStake || table.Bank.Item == table.MaxHardStake.Item || pending.Amount == 0 && table.Turn == 0 && random.Next(3) == 0 ? table.MaxHardStake : table.MaxSoftStake;
        var stake = random.Next(4) switch
        {
            0 => 0,
            1 => pending.Amount,
            _ => pending.Amount + random.Next(1 + (int)Math.Min(limit.Amount, limit.Item == table.MaxHardStake.Item ? 20 : 2000)),
        };
        player.Log($"bets {stake} {limit.ItemName}");
        var answer = await Services.Duels.MakeStake(new(limit.Item, stake)).TryExecute();
        if (answer.Result is { Error: false }) return true;
        player.Log($"cannot bet: {(answer.Exception?.Message ?? answer.Result?.ErrorMessage)?.Split('\n')[0]}");
        player.Errors.RemoveAll(static error => error.StartsWith("[PvP Duels]", StringComparison.Ordinal)); // logged when the rival has left in the meantime
        return false;
    }

    /// <summary>Starts no races: duels are raced by <see cref="DuelHost"/>.</summary>
    private sealed class NoRaceStarter(Player player) : IRaceStarter
    {
        public Task<bool> RunRace(RaceModeBalance mode, CampaignRaceBalance? campaignRace) => Task.FromResult(false);
        public Task<bool> RunDivisionsRace(SubdivisionBalance subdivision) => Task.FromResult(false);
        public Task<bool> RunTestingRace(RaceModeBalance mode, bool hasBurnout, Distance distance, Surface surface, bool isManualStart) => Task.FromResult(false);
        public Task<bool> RunDuel(PvpInitializedEvent match, PvpServerStartedEvent server) => Task.FromResult(player.JoinRace(match.MatchId!));
    }
}
