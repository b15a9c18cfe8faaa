using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Items;

namespace QVX.Cloud.Shared.Aggregate;

/// <summary>A player's bet. It names the player, so a back end asks <see cref="IsAllowed"/> first.</summary>
[Record]
[ClientCommand] // as far as it allows itself
public sealed record PvpMakeStakeCommand(string? MatchId, string? PlayerId, ItemAmount DesiredStake) : IAggregateCommand<PvpAggregate>
{
    /// <param name="sender">The state of the player whom the command really comes from.</param>
    public bool IsAllowed(GameContext sender, MatchStakesPod stakes) =>
        PlayerId == sender.PlayerId && stakes is { Finished: false } && stakes.PlayerIdTurn == PlayerId
        && DesiredStake is { Amount: > 0 } && DesiredStake.Bind(sender.GameBalance)
        && (stakes.MaxStakes ?? []).BoundCopy(sender.GameBalance).ContainsAmount(DesiredStake)
        && sender.Inventory.ContainsItemAmount(DesiredStake);
}
