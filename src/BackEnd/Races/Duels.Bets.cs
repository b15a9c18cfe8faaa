using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Items;

namespace QVX.BackEnd;

/// <summary>Handles the bets of players and AI drivers.</summary>
internal sealed partial class Duels
{
    /// <summary>Places a player's bet. An event tells the player whether it is accepted.</summary>
    public void Stake(PlayerRequest request, AggregateCommandEnvelop envelope, PvpMakeStakeCommand command)
    {
        if (envelope.AggregateAddress != PvpAggregate.GetAddress(command.MatchId)) throw new RefusedException("There is no such duel.");
        if (TryStake(request.PlayerId, command.MatchId, command.DesiredStake, envelope.CommandId, command.Turn) is { } obstacle) throw new RefusedException(obstacle);
        request.Afterwards(() => Tick(core.Now));
    }

    /// <param name="turn">The turn for which the player has bet; null for the current one.</param>
    /// <returns>Why the bet is refused; null if it is accepted, or comes too late and is ignored.</returns>
    public string? TryStake(string playerId, string? matchId, ItemAmount? stake, string? commandId = null, int? turn = null)
    {
        lock (_lock)
        {
            if (_duels.GetValueOrDefault(matchId ?? "") is not { Phase: not DuelPhase.Over, Betting: { } betting } duel || duel.Find(playerId) is not { } player)
                return "There is no such duel.";
            player.KnowsOfDuel = true;
            if (betting.IsFinished || betting.Turn != playerId || (turn ?? betting.Number) != betting.Number)
            {
                // The player's time ran out while the bet was on its way, or they have bet again because the response to the first bet was
                // lost. A refusal would end the duel for their client, and cost the stake.
                Tell(duel, player, new PvpStakesStatusEvent(betting.Show(playerId)), commandId);
                return null;
            }

            stake ??= ItemAmount.None;
            if (stake.Amount != 0) stake = new ItemAmount(Balance.GetItem(stake.ItemName), stake.Amount);
            if (betting.FindRefusalReason(stake) is { } obstacle)
            {
                Tell(duel, player, PvpStakesStatusEvent.Fail(obstacle), commandId);
                return obstacle;
            }
            betting.Stake(stake, core.Now);
            TellBetting(duel, player, commandId);
            return null;
        }
    }

    /// <summary>Returns the state of a duel's betting; null if the player is not in the duel, or it has no stakes.</summary>
    public MatchStakesPod? FindStakes(string playerId, string matchId)
    {
        lock (_lock) return _duels.GetValueOrDefault(matchId) is { } duel && duel.Find(playerId) is not null ? duel.Betting?.Show(playerId) : null;
    }

    /// <summary>Chooses an AI driver's bet, never more than both can pay. Skilled drivers bet more often.</summary>
    private ItemAmount ChooseStake(Duel duel, Driver driver, Betting betting)
    {
        var (chance, courage) = (HashRandom.Of(duel.Id, betting.Number), .25 + .5 * driver.Skill);
        var (soft, hard) = (Balance.ItemMapping.SoftCurrencyItem, Balance.ItemMapping.HardCurrencyItem);
        var amount = HashRandom.Of(duel.Id, betting.Number, "amount");
        if (betting.Pending.Item is not { } item)
            return chance < courage ? Limit(new ItemAmount(soft, 100 + 10 * (int)(41 * amount))) : ItemAmount.None;

        var raise = new ItemAmount(item, betting.Pending.Amount + (item == hard ? 1 + (int)(3 * amount) : 100 + 10 * (int)(21 * amount)));
        if (chance < .2 * courage && betting.Number < 4 && betting.GetLimit(raise) >= raise.Amount) return raise;
        return chance < .35 + .5 * courage ? betting.Pending : ItemAmount.None;

        ItemAmount Limit(ItemAmount stake) => betting.GetLimit(stake) is var limit && limit < stake.Amount ? new ItemAmount(stake.Item, Math.Max(0, limit)) : stake;
    }

    private void TellBetting(Duel duel, DuelPlayer? asker = null, string? commandId = null)
    {
        duel.DriverActsAt = core.Now + TimeSpan.FromSeconds(2 + 4 * core.Setup.Random.NextDouble());
        foreach (var player in duel.HumanPlayers) Tell(duel, player, new PvpStakesStatusEvent(duel.Betting!.Show(player.Id)), player == asker ? commandId : null);
    }
}
