using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;

namespace QVX.BackEnd;

/// <summary>Searches for opponents, and duels from the first stake to the last payment.</summary>
internal sealed class Duels(BackEndCore core)
{
    public void Stake(PlayerRequest request, AggregateCommandEnvelop envelope, PvpMakeStakeCommand stake) =>
        throw new RefusedException($"{core.Now}: There is no such duel.");
}
