using QVX.Cloud.Shared.Calls.Race;
using QVX.Cloud.Shared.Remote.Calls;
using Server.Remote.Calls;
using Server.Remote.Calls.RaceValidation;

namespace QVX.BackEnd;

internal sealed class StartLocalRaceHandler : ICallHandler<PlayerRequest, StartLocalRaceCall, StartLocalRaceCallResult>
{
    public StartLocalRaceCallResult Handle(PlayerRequest request, StartLocalRaceCall call)
    {
        var id = new LocalRaces(request).Start(call.RaceDetails);
        return new(id is not null, id, request.Now);
    }
}

internal sealed class BeginLocalRaceHandler : ICallHandler<PlayerRequest, BeginLocalRaceCall, EmptyCallResult>
{
    public EmptyCallResult Handle(PlayerRequest request, BeginLocalRaceCall call)
    {
        new LocalRaces(request).Begin(call.RaceId);
        return new();
    }
}

internal sealed class CallOffLocalRaceHandler : ICallHandler<PlayerRequest, CallOffLocalRaceCall, EmptyCallResult>
{
    public EmptyCallResult Handle(PlayerRequest request, CallOffLocalRaceCall call)
    {
        new LocalRaces(request).CallOff(call.RaceId);
        return new();
    }
}

internal sealed class ApplyLocalRaceResultHandler : ICallHandler<PlayerRequest, ApplyLocalRaceResultCall, ApplyLocalRaceResultCallResult>
{
    public ApplyLocalRaceResultCallResult Handle(PlayerRequest request, ApplyLocalRaceResultCall call)
    {
        new LocalRaces(request).Finish(call.RaceResult);
        return new();
    }
}

internal sealed class ValidateRaceHandler : ICallHandler<PlayerRequest, ValidateRaceCall, ValidateRaceCallResult>
{
    public ValidateRaceCallResult Handle(PlayerRequest request, ValidateRaceCall call) =>
        request.Record.OpenRace is { } race && race.Details.RaceMode == call.RaceMode && (call.RaceId is null || call.RaceId == race.Details.RaceId) && call.Details is { } details
            ? new LocalRaces(request).ValidateByReplay(race, details)
            : new(false, 0, 0);
}

/// <summary>Starts a search for an opponent, whose result is sent as an event.</summary>
internal sealed class StartMatchMakingHandler : ICallHandler<PlayerRequest, StartMatchMakingCall, StartMatchMakingCallResult>
{
    public StartMatchMakingCallResult Handle(PlayerRequest request, StartMatchMakingCall call)
    {
        request.Core.Duels.Search(request, call.PlayerDetails, call.MatchMakingMode, call.IsBotRace, call.SearchNumber);
        return new();
    }
}

internal sealed class StopMatchMakingHandler : ICallHandler<PlayerRequest, StopMatchMakingCall, StopMatchMakingCallResult>
{
    public StopMatchMakingCallResult Handle(PlayerRequest request, StopMatchMakingCall call)
    {
        var obstacle = request.Core.Duels.Stop(request, call.IsSearching, call.SearchNumber);
        return new(obstacle is null, obstacle ?? "");
    }
}

internal sealed class GetRacePlayerDetailsHandler : ICallHandler<AnonymousRequest, GetRacePlayerDetailsCall, GetRacePlayersDetailsCallResult>
{
    public GetRacePlayersDetailsCallResult Handle(AnonymousRequest request, GetRacePlayerDetailsCall call) => request.Core.Duels.Describe(call.RaceServerToken);
}
