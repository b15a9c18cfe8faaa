using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Items;
using static QVX.Tests.NewPlayerGame;

namespace QVX.Tests;

public sealed class StakesTests
{
    [Fact]
    public void PlayersBetInTurnsUntilOneCalls()
    {
        using var game = new NewPlayerGame();
        var session = game.Session;
        session.Run(Services.User.Execute(new SetCampaignProgressCommand("") { RaceToSet = new(5, 4, 5) }));
        game.BuyFirstCar();
        game.Give("soft", 20_000);
        game.Give("ticket_duel", 5);
        Assert.Throws<InvalidOperationException>(() => session.Run(Services.Duels.MakeStake(Coins(10))));

        for (var duel = 0; duel < 4; duel++)
        {
            var match = session.Run(Services.Server.StartMatching(Player.PlayerId, Player.CurrentCar!.Id, "stakes", isBotRace: true));
            Assert.True(match.Success, match.ErrorMessage);
            var pod = match.StakesPod!;
            if (pod.PlayerIdTurn == Player.PlayerId)
            {
                Assert.True(session.Run(Services.Duels.MakeStake(Coins(1_000_000))).Error);
                pod = Bet(Coins(200));
            }
            var turns = 0;
            while (!pod.Finished)
            {
                Assert.True(++turns < 12);
                pod = pod.PlayerIdTurn == Player.PlayerId ? Bet(pod.PendingStake is { Amount: > 0 } asked ? asked : Coins(200)) : Read(session.Run(Services.Duels.WaitForMyTurn()));
            }
            Assert.Equal(0, pod.CurrentlyConfirmedBank!.Amount % 2);
            session.Run(10); // there is no race server, so the duel is cancelled
        }

        MatchStakesPod Bet(ItemAmount stake) => Read(session.Run(Services.Duels.MakeStake(stake)));
    }

    private static ItemAmount Coins(decimal amount) => new(Item("soft"), amount);

    private static MatchStakesPod Read(PvpStakesStatusEvent status)
    {
        Assert.False(status.Error, status.ErrorMessage);
        return status.Stakes!;
    }
}
