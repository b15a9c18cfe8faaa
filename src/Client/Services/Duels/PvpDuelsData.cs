using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Items;

namespace QVX;

/// <summary>Places bets at the back end, which answers with events of the match.</summary>
public sealed class PvpDuelsData : IPvpDuelsData
{
    private string? _matchId;
    private CancellationTokenSource _match = new();

    /// <summary>The latest state of the betting that the player has seen.</summary>
    private (int Turn, bool IsFinished) _seen;

    private static string PlayerId => Services.User.Game.PlayerId;

    /// <summary>The latest match, with all its events applied.</summary>
    private static PvpState? Match => Services.Server.Journal?.Aggregate?.State;

    public void SetMatchId(string matchId)
    {
        if (_matchId == matchId) return;
        _match.Cancel();
        (_matchId, _match, _seen) = (matchId, new(), (-1, false));
    }

    public async Task<PvpStakesStatusEvent> MakeStake(ItemAmount stake)
    {
        FollowMatch();
        if (string.IsNullOrEmpty(_matchId)) throw new InvalidOperationException("Match Id is not specifyed");
        var (user, match) = (Services.User, _match.Token);
        var envelope = new AggregateCommandEnvelop(PvpAggregate.GetAddress(_matchId), new PvpMakeStakeCommand(_matchId, PlayerId, stake) { Turn = Match?.StakesPod?.Turn })
        {
            Timestamp = new DateTimeOffset(Services.GetTime()).ToUnixTimeMilliseconds(),
        };
        using var refused = CancellationTokenSource.CreateLinkedTokenSource(match);
        // Subscribed before the request, since the event may arrive before the answer.
        var status = user.Server.WaitFor<PvpStakesStatusEvent>(envelope.CommandId, refused.Token);
        var answer = await user.AggregateClient.Execute(envelope);
        if (!answer.IsSuccess && !status.IsCompleted)
        {
            refused.Cancel();
            var refusal = PvpStakesStatusEvent.Fail(answer.Error);
            // If the event that ended the duel was lost, this refusal is the only sign of it. Without it the player would keep betting in vain.
            if (Match?.MatchId == _matchId) Services.Server.Journal!.Aggregate!.Apply(refusal);
            return Read(refusal, "getting initial stakes state");
        }
        return Read(await status, "getting initial stakes state");
    }

    public async Task<PvpStakesStatusEvent> WaitForMyTurn()
    {
        const string task = "waiting for my turn";
        FollowMatch();
        var (matchId, match) = (_matchId, _match.Token);
        while (true)
        {
            using var wait = CancellationTokenSource.CreateLinkedTokenSource(match);
            var next = Services.User.Server.WaitForFrom<PvpStakesStatusEvent>(PvpAggregate.GetAddress(matchId), wait.Token);
            // The event may have arrived between two waits, so check the match itself.
            if (Match is { StakesPod: { } pod } && IsMine(pod) && (pod.Turn, pod.Finished).CompareTo(_seen) > 0)
            {
                wait.Cancel();
                return Read(new(pod), task);
            }
            var status = await next;
            if (Match is { } now && now.MatchId != matchId) throw new OperationCanceledException("Another match has started.");
            if (status.Error || IsMine(status.Stakes!)) return Read(status, task);
        }
    }

    private void FollowMatch()
    {
        if (Match?.MatchId is { Length: > 0 } found) SetMatchId(found);
    }

    private static bool IsMine(MatchStakesPod pod) => pod.PlayerIdTurn == PlayerId || pod.Finished;

    private PvpStakesStatusEvent Read(PvpStakesStatusEvent status, string task)
    {
        if (status.Error)
        {
            Log.Error($"[PvP Duels] Error while {task}: {status.ErrorMessage}");
            return status;
        }
        var (pod, balance) = (status.Stakes!, Services.Balance);
        _seen = (pod.Turn, pod.Finished);
        pod.PendingStake?.Initialize(balance);
        pod.CurrentlyConfirmedBank?.Initialize(balance);
        return status;
    }
}
