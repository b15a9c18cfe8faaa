using QVX.Cloud.Shared.Data;
using QVX.Serialization;

namespace QVX.Cloud.Shared.Calls.Missions;

[Record]
public sealed record FetchPlayerMissionsCall : ICall<FetchPlayerMissionsCallResult>;

/// <param name="ClaimedDailyRewards">The record names of the day's claimed rewards.</param>
[Record]
public sealed record FetchPlayerMissionsCallResult(List<MissionProgressState>? Missions, List<string>? ClaimedDailyRewards);
