using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Remote.Calls;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tests;

/// <summary>The result of a campaign race and its reward are separate requests. The game may end or lose its connection between them.</summary>
public sealed class CampaignRewardTests : IDisposable
{
    private readonly TestBackEnd _city = new();

    public void Dispose() => _city.Dispose();

    [Theory]
    [InlineData("starts the game again", true)]
    [InlineData("drives the same race again", true)]
    [InlineData("drives an earlier race again", true)]
    [InlineData("races in a division", true)]
    [InlineData("starts the game again", false)]
    public void AVictoryIsRewardedAlsoIfTheClientDidNotFinishTheRace(string then, bool isWon)
    {
        var player = TestClient.SignedIn(_city);
        player.BuyCar();
        _city.Grant(player, static game =>
        {
            game.PlayerState.CampaignProgress.LatestPassedRace = new(1, 2, 1);
            game.GrantedUnlocks.Add("divisions");
        });
        player.Load();
        var money = Money(player);
        var race = new CampaignRace(1, 2, 2);
        Select(player, race);
        player.Call(new ApplyLocalRaceResultCall(player.Finish(player.StartRace(RaceMode.Campaign).RaceId!, isWon)));

        switch (then)
        {
            case "starts the game again": player = TestClient.SignedIn(_city, player.InternalId); break;
            case "drives the same race again": Select(player, race); break;
            case "drives an earlier race again": Select(player, new(1, 1, 1)); break;
            default: player.Race(RaceMode.Divisions); break;
        }

        player.Load();
        Assert.Equal(isWon ? race : new(1, 2, 1), player.Game.PlayerState.CampaignProgress.LatestPassedRace);
        Assert.Equal(isWon, Money(player) > money);
        Assert.False(player.Send(new FinishCampaignRaceCommand(true)).IsSuccess);
    }

    private static void Select(TestClient player, CampaignRace race) => Assert.True(player.Send(new StartCampaignRaceCommand(race)).IsSuccess);
    private static decimal Money(TestClient player) => player.Game.Inventory.GetAmount(TestBackEnd.Rules.GetItem("soft")!);
}
