using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Calls.Missions;
using QVX.Cloud.Shared.Calls.Orvane;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Game.Items;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tests;

public sealed class MissionTests
{
    /// <summary>The client reports the progress of missions, and may be closed or cut off before it does.</summary>
    [Fact]
    public void ProgressThatTheClientHasNotReportedCountsAtItsNextStart()
    {
        using var city = new TestBackEnd();
        var player = TestClient.SignedIn(city);
        player.Call(new FetchPlayerMissionsCall());
        player.BuyCar(); // not an item of the shop
        city.Grant(player, static game => game.Inventory.AddItem(new(TestBackEnd.Rules.GetItem("soft"), 10_000), ItemSourceType.Inbox, ""));
        Assert.Equal("", player.Buy("gems", player.Call(new GetShopCall("gems")).Shop!.CurrentTab!.Items![0]).Error);
        player.RaceInCampaign();
        player.RaceInCampaign();
        Assert.True(player.Execute(new UpdateMissionProgressCommand("once_win_025", 1)).IsSuccess);

        for (var start = 0; start < 2; start++)
        {
            player = TestClient.SignedIn(city, player.InternalId);
            Assert.Equal((1, 2), (GetProgress("once_buy_3"), GetProgress("once_win_025")));
        }
        Assert.False(player.Send(new UpdateMissionProgressCommand("once_buy_3", 2)).IsSuccess);

        float GetProgress(string mission) => player.Game.PlayerState.MissionsState.Find(mission)!.Progress;
    }

    /// <summary>Older versions counted cars as purchases, but their missions did not.</summary>
    [Fact]
    public void CarsThatWereBoughtInAnOlderVersionDoNotCountAsItems()
    {
        using var city = new TestBackEnd();
        var player = TestClient.SignedIn(city);
        city.Core.RunForPlayer(player.Id, new CallContext(), static request =>
        {
            request.Record.LeavesOutCars = false;
            request.Record.Counters[MissionTriggerType.BuyAnyItem] = 3;
            request.Save();
            return true;
        });
        Assert.True(player.Execute(new UpdateMissionProgressCommand("once_buy_3", 1)).IsSuccess);

        player = TestClient.SignedIn(city, player.InternalId);
        Assert.Equal(1, player.Game.PlayerState.MissionsState.Find("once_buy_3")!.Progress);
        Assert.False(player.Send(new UpdateMissionProgressCommand("once_buy_3", 2)).IsSuccess);
    }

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
