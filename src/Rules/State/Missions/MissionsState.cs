using Newtonsoft.Json;
using QVX.Cloud.Shared.Game;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Cloud.Shared.Data;

/// <summary>The player's missions, and the daily rewards that were claimed.</summary>
[Record]
public sealed class MissionsState
{
    /// <summary>Back ends may send null if there are none.</summary>
    public List<MissionProgressState> Missions { get; set => field = value ?? []; } = [];

    /// <summary>The names of the daily rewards that were claimed.</summary>
    public List<string> ClaimedDailyRewards { get; set => field = value ?? []; } = [];

    public void Add(MissionProgressState progress) => Missions.Add(progress);
    public bool Contains(string? name) => Find(name) is not null;
    public MissionProgressState? Find(string? name) => Missions.Find(mission => mission.MissionName == name);

    public bool ContainsType(MissionType type, GameBalance balance) =>
        Array.Exists(balance.Missions, mission => mission.MissionType == type && Contains(mission.Name));

    /// <summary>
    /// Corrects the end of missions that were added while the device's clock was ahead. They would otherwise delay the next ones.
    /// </summary>
    public void Initialize(GameBalance balance, DateTime now)
    {
        foreach (var mission in Missions)
        {
            var days = Array.Find(balance.Missions, record => record.Name == mission.MissionName)?.MissionType switch
            {
                MissionType.Daily => 1,
                MissionType.Weekly => 7,
                _ => 0,
            };
            if (days > 0) mission.ValidUntil = mission.ValidUntil.ClampFutureEnd(TimeSpan.FromDays(days), now);
        }
    }

    public void ClearInvalid(DateTime utcNow) => Missions.RemoveAll(mission => !mission.IsValid(utcNow));
}

[Record]
[JsonObject(MemberSerialization.OptIn)]
public sealed class MissionProgressState
{
    [JsonProperty("_missionName")] public string? MissionName { get; private set; }
    [JsonProperty("_progress")] public float Progress { get; set; }
    [JsonProperty("_validUntil")] public DateTime ValidUntil { get; set; }
    [JsonProperty("_claimed")] public bool Claimed { get; private set; }

    public static MissionProgressState Create(string name, DateTime validUntil) => new() { MissionName = name, ValidUntil = validUntil };

    public bool IsValid(DateTime now) => ValidUntil > now;

    public void SetClaimed() => Claimed = true;
}
