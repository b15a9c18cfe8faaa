using QVX.Cloud.Shared.Calls.Missions;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;

namespace QVX;

/// <summary>Missions in all their states: begun, nearly done, to be claimed, claimed.</summary>
internal sealed class DemoMissions(DemoPlayer player)
{
    private static readonly float[] Shares = [1, .67f, .3f, 0, 1, .8f];

    public FetchPlayerMissionsCallResult Answer()
    {
        var state = player.Game.PlayerState.MissionsState;
        if (state.Missions.Count == 0) state.Missions = [.. player.Game.GameBalance.Missions.Select(Begin)];
        return new(state.Missions, state.ClaimedDailyRewards);
    }

    private static MissionProgressState Begin(MissionBalance mission, int index)
    {
        var end = mission.MissionType switch
        {
            MissionType.Daily => DemoPlayer.Begin.Date.AddDays(1),
            MissionType.Weekly => DemoPlayer.Begin.Date.AddDays(5),
            _ => DateTime.MaxValue,
        };
        var state = MissionProgressState.Create(mission.Name, end);
        state.Progress = MathF.Floor(mission.TargetAmount * Shares[index % Shares.Length]);
        if (index == 4) state.SetClaimed();
        return state;
    }
}
