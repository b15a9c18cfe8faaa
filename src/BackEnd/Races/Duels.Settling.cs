using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>Ends and settles duels. Jobs run outside the lock, and use one player at a time.</summary>
internal sealed partial class Duels
{
    private void RunForPlayer(string playerId, Action<PlayerRequest> work) => core.RunForPlayer(playerId, new CallContext(), request =>
    {
        work(request);
        return true;
    });

    /// <summary>Settles a duel that a player has left during the betting, and so lost.</summary>
    private void Forfeit(Duel duel, DuelPlayer leaver) => core.RetryQueue.Run(() =>
    {
        if (duel.Betting is null)
        {
            CallOff(duel);
            return;
        }

        if (!HasOutcome(duel.Id)) ChargeBank(duel);
        SettleAll(duel, CreateOutcome(duel, null) with { Leaver = leaver.Id });
        foreach (var player in duel.HumanPlayers.Where(player => player != leaver)) Tell(duel, player, PvpStakesStatusEvent.Fail("The opponent has left."));
    });

    /// <summary>Charges both players half of the bank. Unless both can pay, neither does: one who has paid before a retry gets a refund.</summary>
    private void ChargeBank(Duel duel)
    {
        if (duel.HumanPlayers.All(player => CanPay(duel, player)) && duel.HumanPlayers.All(player => ConfirmBank(duel, player))) return;
        foreach (var player in duel.HumanPlayers) RunForPlayer(player.Id, request => DuelEntry.RefundBank(request, duel.Id));
    }

    /// <summary>Cancels a duel and refunds its players. It stays registered until then, or they would count as having left it.</summary>
    private void CallOff(Duel duel)
    {
        lock (_lock) duel.Phase = DuelPhase.Over;
        core.RetryQueue.Run(() =>
        {
            foreach (var player in duel.HumanPlayers) RunForPlayer(player.Id, request => DuelEntry.Refund(request, duel.Id));
            Forget(duel);
        });
        foreach (var player in duel.HumanPlayers) Tell(duel, player, PvpStakesStatusEvent.Fail("The duel was cancelled."));
    }

    /// <summary>Settles a duel after its race.</summary>
    private void Finish(DuelOutcome outcome)
    {
        Duel? duel;
        lock (_lock)
        {
            duel = _duels.GetValueOrDefault(outcome.MatchId);
            if (duel is null or { Phase: DuelPhase.Over }) return;
            duel.Phase = DuelPhase.Over;
        }
        if (outcome.Result is { } result) core.RetryQueue.Run(() => SettleAll(duel, CreateOutcome(duel, result)));
        else CallOff(duel);
    }

    /// <summary>Whether the outcome of a duel is saved, and therefore final.</summary>
    private bool HasOutcome(string matchId) => core.UnsettledDuels.Read(duels => duels.Outcomes.ContainsKey(matchId));

    private static StoredOutcome CreateOutcome(Duel duel, RaceResult? result) => new(duel.Describe(result), duel.Players.ToDictionary(player => player.Id, player => player.Details.EloRating),
        duel.Betting?.Bank, [.. duel.HumanPlayers.Select(player => player.Id)], duel.Strip.Track.Distance == Distance.Distance14);

    /// <summary>Settles a duel for all its players. The outcome is saved first, so that a crash between two payments loses none.</summary>
    private void SettleAll(Duel duel, StoredOutcome outcome)
    {
        core.UnsettledDuels.Change(duels => duels.Outcomes.TryAdd(duel.Id, outcome)); // once: players who are settled are no longer listed in it
        foreach (var player in duel.HumanPlayers) RunForPlayer(player.Id, request => Settle(request, duel.Id));
        Forget(duel);
    }

    /// <summary>
    /// Settles a duel that was interrupted when the back end stopped. The player gets a refund, unless they have closed their own game
    /// during a race against an AI driver: that counts as leaving it.
    /// </summary>
    public void SettleInterrupted(PlayerRequest request)
    {
        if (request.Record.Match is not { } match || IsRunning(match.MatchId)) return;
        if (HasOutcome(match.MatchId))
        {
            Settle(request, match.MatchId);
            return;
        }
        if (core.Setup.RunsInsideGame && match is { Phase: MatchPhase.Racing, IsAmongPlayers: false }) Lose(request);
        else DuelEntry.Refund(request, match.MatchId);
        request.Afterwards(() => Tell(request.PlayerId, match.MatchId, PvpStakesStatusEvent.Fail("The duel was interrupted."), 1, null));
    }

    private static void Lose(PlayerRequest request)
    {
        request.Record.Match = null;
        request.Save();
    }

    private void Settle(PlayerRequest request, string matchId)
    {
        if (request.Record.Match?.MatchId != matchId || core.UnsettledDuels.Read(duels => duels.Outcomes.GetValueOrDefault(matchId)) is not { } outcome) return;

        if (outcome.Leaver is not null) request.Run(new InboxAllocateStakes(outcome.Leaver != request.PlayerId, null, null));
        else SettleRace(request, outcome);
        request.Record.Match = null;
        PlayerCards.Update(request);
        request.Save();
        request.Afterwards(() => core.UnsettledDuels.ChangeAndSaveLater(core.Now, duels =>
        {
            if (duels.Outcomes.TryGetValue(matchId, out var open) && open.Open.Remove(request.PlayerId) && open.Open is []) duels.Outcomes.Remove(matchId);
        }));
    }

    private void SettleRace(PlayerRequest request, StoredOutcome outcome)
    {
        var result = outcome.Race.RaceResult!;
        var isWon = result.Winner == request.PlayerId;
        var isMember = core.Clubs.FindTagOf(request.PlayerId) is not null;
        request.Run(new InboxRaceEndCommand(outcome.Race, isMember, null, null));
        request.Run(new InboxAdjustPlayerEloRating(outcome.Ratings.First(rating => rating.Key != request.PlayerId).Value, isWon, null, null));
        if (request.Record.Match!.IsForStakes)
        {
            request.Run(new InboxAllocateStakes(isWon, null, null));
            CountResults(request, outcome, isWon);
        }

        new Missions(request).Count(MissionTriggerType.CompletePvpDuels);
        if (isWon) new LocalRaces(request).CountVictory();
    }

    /// <summary>Updates the player's results for the season's leaderboards.</summary>
    private void CountResults(PlayerRequest request, StoredOutcome outcome, bool isWon)
    {
        var results = request.Record.Results;
        if (isWon)
        {
            var won = outcome.Bank is { } bank && bank.ItemName.Length > 0 ? bank.Amount / 2 : 0;
            var isHard = outcome.Bank?.ItemName == Balance.ItemMapping.HardCurrencyItem.Name;
            results = results with { Soft = results.Soft + Balance.Stakes!.EntryStake.Amount + (isHard ? 0 : won), Hard = results.Hard + (isHard ? won : 0) };
        }
        // A loser with a shorter time than the winner had a false start, so that time does not count.
        var times = outcome.Race.RaceResult!;
        if (outcome.IsQuarterMile && times.PlayerDetails?.Find(player => player.PlayerId == request.PlayerId) is { RaceTime: > 0 and < DragRaceLogic.MaxTimeRace and var time, CarId: var car }
            && times.PlayerDetails.Find(player => player.PlayerId == times.Winner)?.RaceTime <= time && !(results.QuarterMileTime <= time))
            results = results with { QuarterMileTime = time, QuarterMileCar = request.Game.PlayerContext.FindCarObjectById(car)?.State.ExternalId };
        request.Record.Results = results;
    }

    private void Forget(Duel duel)
    {
        lock (_lock)
        {
            _duels.Remove(duel.Id);
            foreach (var player in duel.Players) _driversCars.Remove(player.Seat.CarObjectId);
        }
    }
}
