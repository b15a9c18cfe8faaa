using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Aggregate;

/// <summary>A player's bet. The client provides the player's id, so a back end must call <see cref="IsAllowed"/> first.</summary>
[Record]
[ClientCommand] // if IsAllowed permits it
public sealed record PvpMakeStakeCommand(string? MatchId, string? PlayerId, ItemAmount DesiredStake) : IAggregateCommand<PvpAggregate>
{
    /// <summary>The turn that the player has seen; null from an older client.</summary>
    public int? Turn { get; init; }

    /// <param name="sender">The state of the player who has actually sent the command.</param>
    public bool IsAllowed(GameContext sender, MatchStakesPod stakes) =>
        PlayerId == sender.PlayerId && stakes is { Finished: false } && stakes.PlayerIdTurn == PlayerId
        && DesiredStake is { Amount: > 0 } && DesiredStake.TryResolve(sender.GameBalance)
        && (stakes.MaxStakes ?? []).GetResolvedCopy(sender.GameBalance).ContainsAmount(DesiredStake)
        && sender.Inventory.ContainsItemAmount(DesiredStake);
}
