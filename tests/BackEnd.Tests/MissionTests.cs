using QVX.Cloud.Shared.Calls.Missions;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tests;

public sealed class MissionTests
{
    /// <summary>2026 has 53 weeks.</summary>
    [Fact]
    public void TheFirstWeekOfAYearHasOtherMissionsThanTheLast()
    {
        using var city = new TestBackEnd();
        var player = TestClient.SignedIn(city);
        city.Time.Sleep(new DateTime(2027, 1, 1) - city.Time.Now);
        var last = GetWeeklyMissions();
        city.Time.Sleep(TimeSpan.FromDays(7));
        Assert.Empty(last.Intersect(GetWeeklyMissions()));

        string?[] GetWeeklyMissions()
        {
            var missions = player.Call(new FetchPlayerMissionsCall()).Missions!;
            return [.. TestBackEnd.Rules.Missions.Where(mission => mission.MissionType == MissionType.Weekly).Select(mission => mission.Name).Intersect(missions.Select(own => own.MissionName))];
        }
    }
}
