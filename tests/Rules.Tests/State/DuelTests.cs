using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Items;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

public class DuelTests
{
    public static TheoryData<string, Func<TestGame, Command>, string> Commands => new()
    {
        { "the entry stake, with an old bank",
            game => { game.Player.StakesState.CurrentBank = [Of(Soft, 500)]; return new InboxConfirmEntryStake("id", "test"); },
            "- Stakes.CurrentBank[0] soft 500 | soft 70" },
        { "the entry stake without the money", game => { game.Hold(Soft, 29); return new InboxConfirmEntryStake("id", "test"); }, "refused" },
        { "a bank", _ => new InboxConfirmPlayerStakes([Of(Soft, 5), Of(Hard, 4)], "id", "test"),
            "soft 97 | hard 8 | Stakes.CurrentBank[0] soft 5 | Stakes.CurrentBank[1] hard 4" },
        { "a bank too large for the player", _ => new InboxConfirmPlayerStakes([Of(Soft, 201)], "id", "test"), "refused" },
        { "a bank of more debts than anybody can have", _ => new InboxConfirmPlayerStakes([Of(Soft, -7e28m)], "id", "test"), "refused" },
        { "a won bank", game => { game.Player.StakesState.CurrentBank = [Of(Soft, 10)]; return new InboxAllocateStakes(true, "id", "test"); },
            "- Stakes.CurrentBank[0] soft 10 | soft 170" },
        { "a lost bank", game => { game.Player.StakesState.CurrentBank = [Of(Soft, 10)]; return new InboxAllocateStakes(false, "id", "test"); }, "" },
        { "a duel called off", _ => new InboxReturnPlayerStakes("id", "test"), "soft 130" },
        { "a duel where there are no stakes",
            game => { game.Balance.Game.Stakes = null; return new InboxAllocateStakes(true, "id", "test"); }, "refused" },

        { "a victory over an equal", game => Rated(game, 1000, new InboxAdjustPlayerEloRating(1000, true, "id", "test")),
            "EloRating 1030" },
        { "a victory over a better player", game => Rated(game, 1000, new InboxAdjustPlayerEloRating(1400, true, "id", "test")),
            "EloRating 1054" },
        { "a victory over a weaker player", game => Rated(game, 1500, new InboxAdjustPlayerEloRating(1000, true, "id", "test")),
            "EloRating 1503" },
        { "a defeat by a weaker player", game => Rated(game, 1000, new InboxAdjustPlayerEloRating(600, false, "id", "test")),
            "EloRating 945" },
    };

    [Theory, MemberData(nameof(Commands))]
    public void StakesArePaidBeforeTheyAreWon(string name, Func<TestGame, Command> command, string changes) => TestGame.Expect(name, command, changes);

    [Theory]
    [InlineData(TestGame.PlayerId, TestGame.PlayerId, "soft", 50, true)]
    [InlineData("somebody else", TestGame.PlayerId, "soft", 50, false)]
    [InlineData(TestGame.PlayerId, "somebody else", "soft", 50, false)]
    [InlineData(TestGame.PlayerId, TestGame.PlayerId, "soft", 61, false)] // above the limit
    [InlineData(TestGame.PlayerId, TestGame.PlayerId, "soft", 0, false)]
    [InlineData(TestGame.PlayerId, TestGame.PlayerId, "hard", 11, false)] // more than the player has
    [InlineData(TestGame.PlayerId, TestGame.PlayerId, "activity", 1, false)]
    [InlineData(TestGame.PlayerId, TestGame.PlayerId, "ghost", 1, false)]
    public void OnlyThePlayerWhoseTurnItIsCanBetAndOnlyWhatTheyHave(string player, string turn, string item, int amount, bool isAllowed)
    {
        var stakes = Serializer.DeserializeFromJson<MatchStakesPod>(
            Serializer.SerializeToJson(new MatchStakesPod { PlayerIdTurn = turn, MaxStakes = [Of(Soft, 60), Of(Hard, 60)] }))!;
        var command = new PvpMakeStakeCommand("match", player, new ItemAmount(new CurrencyItem(item), amount));

        Assert.Equal(isAllowed, command.IsAllowed(new TestGame().Context, stakes));
        Assert.False((command with { DesiredStake = null! }).IsAllowed(new TestGame().Context, stakes));
    }

    /// <summary>The back end announces it again if the player has searched twice, and the first announcement may arrive last.</summary>
    [Fact]
    public void ADuelThatIsAnnouncedAgainGoesOn()
    {
        var duel = new PvpAggregate();
        duel.Apply(Announcement(turn: 0));
        duel.Apply(new PvpStakesStatusEvent(new MatchStakesPod { Turn = 1 }));
        duel.Apply(new PvpServerStartedEvent("127.0.0.1", "5000", "key"));
        duel.Apply(Announcement(turn: 0));
        Assert.Equal((1, "127.0.0.1"), (duel.State!.StakesPod!.Turn, duel.State.Ip));
        duel.Apply(Announcement(turn: 2));
        Assert.Equal(2, duel.State.StakesPod.Turn);

        static PvpInitializedEvent Announcement(int turn) => PvpInitializedEvent.Succeeded([], "match", "", "", "", "", null, new() { Turn = turn });
    }

    private static Command Rated(TestGame game, int rating, Command command)
    {
        game.Player.EloRating = rating;
        return command;
    }
}
