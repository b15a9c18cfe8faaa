using QVX.Cloud.Shared.Calls.Race;
using QVX.Cloud.Shared.Remote.Calls;
using Server.Remote.Calls;
using Server.Remote.Calls.RaceValidation;

namespace QVX.BackEnd;

internal sealed class AnswerStartLocalRace : IAnswer<PlayerRequest, StartLocalRaceCall, StartLocalRaceCallResult>
{
    public StartLocalRaceCallResult Answer(PlayerRequest request, StartLocalRaceCall call)
    {
        var id = new LocalRaces(request).Start(call.RaceDetails);
        return new(id is not null, id, request.Now);
    }
}

internal sealed class AnswerBeginLocalRace : IAnswer<PlayerRequest, BeginLocalRaceCall, EmptyCallResult>
{
    public EmptyCallResult Answer(PlayerRequest request, BeginLocalRaceCall call)
    {
        new LocalRaces(request).Begin(call.RaceId);
        return new();
    }
}

internal sealed class AnswerCallOffLocalRace : IAnswer<PlayerRequest, CallOffLocalRaceCall, EmptyCallResult>
{
    public EmptyCallResult Answer(PlayerRequest request, CallOffLocalRaceCall call)
    {
        new LocalRaces(request).CallOff(call.RaceId);
        return new();
    }
}

internal sealed class AnswerApplyLocalRaceResult : IAnswer<PlayerRequest, ApplyLocalRaceResultCall, ApplyLocalRaceResultCallResult>
{
    public ApplyLocalRaceResultCallResult Answer(PlayerRequest request, ApplyLocalRaceResultCall call)
    {
        new LocalRaces(request).Finish(call.RaceResult);
        return new();
    }
}

internal sealed class AnswerValidateRace : IAnswer<PlayerRequest, ValidateRaceCall, ValidateRaceCallResult>
{
    public ValidateRaceCallResult Answer(PlayerRequest request, ValidateRaceCall call) =>
        request.Record.OpenRace is { } race && race.Details.RaceMode == call.RaceMode && call.Details is { } details ? new LocalRaces(request).ValidateByReplay(race, details) : new(false, 0, 0);
}

/// <summary>Starts a search for an opponent, whose result is sent as an event.</summary>
internal sealed class AnswerStartMatchMaking : IAnswer<PlayerRequest, StartMatchMakingCall, StartMatchMakingCallResult>
{
    public StartMatchMakingCallResult Answer(PlayerRequest request, StartMatchMakingCall call)
    {
        request.Core.Duels.Search(request, call.PlayerDetails, call.MatchMakingMode, call.IsBotRace);
        return new();
    }
}

internal sealed class AnswerStopMatchMaking : IAnswer<PlayerRequest, StopMatchMakingCall, StopMatchMakingCallResult>
{
    public StopMatchMakingCallResult Answer(PlayerRequest request, StopMatchMakingCall call)
    {
        var obstacle = request.Core.Duels.Stop(request, call.IsSearching);
        return new(obstacle is null, obstacle ?? "");
    }
}

internal sealed class AnswerGetRacePlayerDetails : IAnswer<AnonymousRequest, GetRacePlayerDetailsCall, GetRacePlayersDetailsCallResult>
{
    public GetRacePlayersDetailsCallResult Answer(AnonymousRequest request, GetRacePlayerDetailsCall call) => request.Core.Duels.Describe(call.RaceServerToken);
}
