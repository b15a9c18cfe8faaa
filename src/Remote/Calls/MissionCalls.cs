using QVX.Cloud.Shared.Data;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Calls.Missions;

[Record]
public sealed record FetchPlayerMissionsCall : ICall<FetchPlayerMissionsCallResult>;

/// <param name="ClaimedDailyRewards">Records of the day's rewards.</param>
[Record]
public sealed record FetchPlayerMissionsCallResult(List<MissionProgressState>? Missions, List<string>? ClaimedDailyRewards);
