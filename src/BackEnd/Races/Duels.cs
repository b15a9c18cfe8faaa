using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Calls.Race;

namespace QVX.BackEnd;

/// <summary>Searches for opponents, and duels from the first stake to the last payment.</summary>
internal sealed class Duels(BackEndCore core)
{
    public GetRacePlayersDetailsCallResult Describe(string? serverKey) => new(null, default, []);

    public void Stake(PlayerRequest request, AggregateCommandEnvelop envelope, PvpMakeStakeCommand stake) =>
        throw new RefusedException($"{core.Now}: There is no such duel.");
}
