using Newtonsoft.Json;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Aggregate;

/// <summary>A duel between two players. Only the back end changes it; this copy applies its events.</summary>
[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed class PvpAggregate : IAggregate<PvpState>, IAggregateMethods<PvpAggregate>
{
    private const string AddressPrefix = "Pvp-";

    public static AggregateMethodRegistry<PvpAggregate> Methods { get; } = new AggregateMethodRegistry<PvpAggregate>.Builder()
        .Applies<PvpInitializedEvent>((match, evt) => match.HandleMatchingResult(evt))
        .Applies<PvpServerStartedEvent>((match, evt) => match.HandleServerStartedEvent(evt))
        .Applies<PvpStakesStatusEvent>((match, evt) => match.HandleStakesStatusEvent(evt))
        .Applies<FinishStakesEvent>((match, evt) => match.HandleFinishStakesEvent(evt))
        .Build();

    public string? Address { get; set; }
    public PvpState? State { get; set; }

    public static string GetAddress(string? matchId) => AddressPrefix + matchId;

    /// <summary>The same duel may be announced again, or late; its betting then goes on.</summary>
    public void HandleMatchingResult(PvpInitializedEvent evt)
    {
        if (evt.Success && State is { } known && known.MatchId == evt.MatchId)
        {
            if (evt.StakesPod is { } stakes && !IsStale(stakes)) known.SetStakesPod(stakes);
            return;
        }

        Address = GetAddress(evt.MatchId);
        State = new PvpState();
        State.SetMatchInfo(evt.MatchedPlayerIds, evt.MatchId, evt.Region);
        if (!evt.Success) return;

        State.SetStakesPod(evt.StakesPod);
        State.SetConnectionData(evt.Ip, evt.Port, evt.ClientKey);
        State.SetBalance(evt.Balance);
    }

    public void HandleServerStartedEvent(PvpServerStartedEvent evt) => State?.SetConnectionData(evt.Ip, evt.Port, evt.ClientKey);

    /// <summary>After an error, the last valid state of the stakes is kept. A turn that arrives late does not replace a newer one.</summary>
    public void HandleStakesStatusEvent(PvpStakesStatusEvent evt)
    {
        if (evt.Error) State?.SetErrorMessage(evt.ErrorMessage);
        else if (!IsStale(evt.Stakes)) State?.SetStakesPod(evt.Stakes);
    }

    public void HandleFinishStakesEvent(FinishStakesEvent evt)
    {
        if (State?.StakesPod is { } stakes) stakes.Finished = true;
    }

    private bool IsStale(MatchStakesPod? stakes) =>
        stakes is { Finished: false } && State?.StakesPod is { } known && (known.Finished || known.Turn > stakes.Turn);
}
