using QVX.Cloud.Shared.Calls.Missions;

namespace QVX.BackEnd;

/// <summary>They were renewed, if need be, when the request began.</summary>
internal sealed class AnswerFetchPlayerMissions : IAnswer<PlayerRequest, FetchPlayerMissionsCall, FetchPlayerMissionsCallResult>
{
    public FetchPlayerMissionsCallResult Answer(PlayerRequest request, FetchPlayerMissionsCall call)
    {
        var state = request.Game.PlayerState.MissionsState;
        return new(state.Missions, state.ClaimedDailyRewards);
    }
}
