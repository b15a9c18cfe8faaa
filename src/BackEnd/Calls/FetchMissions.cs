using QVX.Cloud.Shared.Calls.Missions;

namespace QVX.BackEnd;

internal sealed class FetchPlayerMissionsHandler : ICallHandler<PlayerRequest, FetchPlayerMissionsCall, FetchPlayerMissionsCallResult>
{
    public FetchPlayerMissionsCallResult Handle(PlayerRequest request, FetchPlayerMissionsCall call)
    {
        new Missions(request).RenewIfDue(isAskedFor: true);
        var state = request.Game.PlayerState.MissionsState;
        return new(state.Missions, state.ClaimedDailyRewards);
    }
}
