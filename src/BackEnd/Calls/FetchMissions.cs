using QVX.Cloud.Shared.Calls.Missions;

namespace QVX.BackEnd;

internal sealed class AnswerFetchPlayerMissions : IAnswer<PlayerRequest, FetchPlayerMissionsCall, FetchPlayerMissionsCallResult>
{
    public FetchPlayerMissionsCallResult Answer(PlayerRequest request, FetchPlayerMissionsCall call)
    {
        new Missions(request).RenewIfDue(isAskedFor: true);
        var state = request.Game.PlayerState.MissionsState;
        return new(state.Missions, state.ClaimedDailyRewards);
    }
}
