/*
 * Keeps the id of a duel's match; MakeStake without one returns a failed task, while MakeStake
 * with one and WaitForMyTurn throw NotSupportedException directly to the caller.
 */
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.SerializationData.Items;

namespace QVX;

public sealed class PvpDuelsData : IPvpDuelsData
{
    private string? _matchId;

    public void SetMatchId(string matchId) => _matchId = matchId;

    public Task<PvpStakesStatusEvent> MakeStake(ItemAmount stake) => string.IsNullOrEmpty(_matchId)
        ? Task.FromException<PvpStakesStatusEvent>(new InvalidOperationException("Match Id is not specifyed"))
        : throw new NotSupportedException();

    public Task<PvpStakesStatusEvent> WaitForMyTurn() => throw new NotSupportedException();
}
