using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Data.Club.Call;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Calls;
using Server.Remote.Calls.YK.Services;

namespace QVX.Tests;

public sealed class CrowdTests
{
    /// <summary>The players constantly wait for each other's locks, but there is no deadlock.</summary>
    [Fact]
    public async Task ManyPlayersCanActAtTheSameTime()
    {
        using var city = new TestBackEnd();
        var players = Enumerable.Range(0, 12).Select(_ => TestClient.SignedIn(city)).ToArray();
        foreach (var player in players)
        {
            player.BuyCar();
            city.Grant(player, game => game.PlayerState.CampaignProgress.LatestPassedRace = new(1, 4, 5));
            player.Load();
        }

        await Task.WhenAll(players.Select((player, number) => Task.Run(() =>
        {
            for (var i = 0; i < 15; i++)
            {
                if (number % 3 == 0) player.Call(new JoinClubCall("TORQ"));
                player.Call(new FetchRecommendedClubsCall());
                player.Call(new FetchCarStateCall(players[(number + i) % 12].Game.Cars[0].Id), players[(number + i) % 12].Id);
                player.Call(new GetLeaderboardCall("stakes-soft", int.MinValue));
                player.Call(new StartMatchMakingCall(new PlayerRaceDetails(player.Id, player.Game.Cars[0].Id), "standard", i % 2 == 0));
                player.Call(new StopMatchMakingCall());
                Assert.True(player.Execute(new PlayerFinishTutorialCommand($"{i}")).IsSuccess);
                player.Call(new GetChatMessagesCall { ChatRoomId = "TORQ" });
            }
        }))).WaitAsync(TimeSpan.FromMinutes(10)); // one minute is not enough on a busy machine

        foreach (var player in players) player.AssertInSync();
    }
}
