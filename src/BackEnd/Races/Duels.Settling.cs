using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Logger;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;

namespace QVX.BackEnd;

/// <summary>How duels end. Each job has one player at a time, and no lock.</summary>
internal sealed partial class Duels
{
    private void With(string playerId, Action<PlayerRequest> work) => core.With(playerId, new CallContext(), request =>
    {
        work(request);
        return true;
    });

    /// <summary>Whoever leaves the betting has lost.</summary>
    private void Forfeit(Duel duel, DuelPlayer leaver)
    {
        if (duel.Betting is null)
        {
            CallOff(duel);
            return;
        }

        // What the leaver no longer has, nobody wins.
        var isPaid = true;
        foreach (var player in duel.People.OrderBy(player => player != leaver))
        {
            isPaid = isPaid && ConfirmBank(duel, player);
            With(player.Id, request =>
            {
                request.Run(new InboxAllocateStakes(player != leaver, null, null));
                request.Record.Match = null;
                request.Save();
            });
        }
        foreach (var player in duel.People.Where(player => player != leaver)) Tell(duel, player, PvpStakesStatusEvent.Fail("The opponent has left."));
        Forget(duel);
    }

    private void CallOff(Duel duel)
    {
        foreach (var player in duel.People)
        {
            With(player.Id, DuelEntry.PayBack);
            Tell(duel, player, PvpStakesStatusEvent.Fail("The duel is called off."));
        }
        Forget(duel);
    }

    /// <summary>The race is over. Its outcome is saved first: a crash between two payments forgets none.</summary>
    private void Finish(DuelOutcome outcome)
    {
        Duel? duel;
        lock (_lock)
        {
            duel = _duels.GetValueOrDefault(outcome.MatchId);
            if (duel is null or { Phase: DuelPhase.Over }) return;
            duel.Phase = DuelPhase.Over;
        }
        try
        {
            if (outcome.Result is not { } result)
            {
                CallOff(duel);
                return;
            }
            var stored = new StoredOutcome(duel.Describe(result), duel.Players.ToDictionary(player => player.Id, player => player.Details.EloRating),
                duel.Betting?.Bank, [.. duel.People.Select(player => player.Id)], duel.Strip.Track.Distance == Distance.Distance14);
            core.City.Change(city => city.Outcomes[duel.Id] = stored);
            foreach (var player in duel.People) With(player.Id, request => Settle(request, duel.Id));
            Forget(duel);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    /// <summary>What a stop of the back end has cut off.</summary>
    public void Mend(PlayerRequest request)
    {
        if (request.Record.Match is not { } match || IsRunning(match.MatchId)) return;
        if (core.City.Read(city => city.Outcomes.ContainsKey(match.MatchId))) Settle(request, match.MatchId);
        else if (match.Phase == MatchPhase.Racing) Lose(request);
        else DuelEntry.PayBack(request);
    }

    private static void Lose(PlayerRequest request)
    {
        request.Record.Match = null;
        request.Save();
    }

    private void Settle(PlayerRequest request, string matchId)
    {
        if (request.Record.Match?.MatchId != matchId || core.City.Read(city => city.Outcomes.GetValueOrDefault(matchId)) is not { } outcome) return;

        var result = outcome.Race.RaceResult!;
        var isWon = result.Winner == request.PlayerId;
        var isMember = core.Clubs.FindTagOf(request.PlayerId) is not null;
        request.Run(new InboxRaceEndCommand(outcome.Race, isMember, null, null));
        request.Run(new InboxAdjustPlayerEloRating(outcome.Ratings.First(rating => rating.Key != request.PlayerId).Value, isWon, null, null));
        if (request.Record.Match.IsForStakes)
        {
            request.Run(new InboxAllocateStakes(isWon, null, null));
            CountResults(request, outcome, isWon);
        }

        new Missions(request).Count(MissionTriggerType.CompletePvpDuels);
        if (isWon) new LocalRaces(request).CountVictory();
        request.Record.Match = null;
        Cards.Update(request);
        request.Save();
        request.Afterwards(() => core.City.ChangeSoon(core.Now, city =>
        {
            if (city.Outcomes.TryGetValue(matchId, out var open) && open.Open.Remove(request.PlayerId) && open.Open is []) city.Outcomes.Remove(matchId);
        }));
    }

    /// <summary>For the boards of the season.</summary>
    private void CountResults(PlayerRequest request, StoredOutcome outcome, bool isWon)
    {
        var results = request.Record.Results;
        if (isWon)
        {
            var won = outcome.Bank is { } bank && bank.ItemName.Length > 0 ? bank.Amount / 2 : 0;
            var isHard = outcome.Bank?.ItemName == Balance.ItemMapping.HardCurrencyItem.Name;
            results = results with { Soft = results.Soft + Balance.Stakes!.EntryStake.Amount + (isHard ? 0 : won), Hard = results.Hard + (isHard ? won : 0) };
        }
        // Whoever lost with less time than the winner has started too early.
        var times = outcome.Race.RaceResult!;
        if (outcome.IsQuarterMile && times.PlayerDetails?.Find(player => player.PlayerId == request.PlayerId) is { RaceTime: > 0 and < DragRaceLogic.MaxTimeRace and var time }
            && times.PlayerDetails.Find(player => player.PlayerId == times.Winner)?.RaceTime <= time)
            results = results with { QuarterMileTime = Math.Min(time, results.QuarterMileTime ?? double.MaxValue) };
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
