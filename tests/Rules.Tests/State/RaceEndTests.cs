/*
 * Checks what ending a race, paying its tickets and granting extra rewards change in a player's
 * stored state. A table row supplies a command and the expected changes; TestGame.Expect builds a
 * new game, lets the row prepare it, runs the command and compares the resulting text. End builds
 * the finished race for the rows and for the preview test, which checks one command and then runs
 * a second. The expected numbers derive from the amounts in TestBalance.
 */
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.Items;
using QVX.SerializationData.Balance.Impl.Rewards;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

/// <summary>
/// The player starts with 100 soft, 10 hard and 3 tickets, so a won duel that ends at 107 soft has
/// paid 7. Duels take their rewards and their price of 2 tickets from the car's PvpConfig; the 1000
/// soft and 1 ticket of the race mode must not show up.
/// </summary>
public class RaceEndTests
{
    private const string Token = "token";

    /// <summary>
    /// Holds a name, a delegate that may prepare the game before it returns the command, and the
    /// changed lines; an empty text means no change. Wear is 10 of 100 units, hence 0.9. A perfect
    /// start and one perfect shift of two leave 10 - 2 - 3 * 0.5 = 6.5, stored as 6 units of wear,
    /// 0.94. Going from 95 to 105 points passes the band's limit of 99 and adds 4 hard, while 89 to
    /// 99 stays inside. A loss costs 8, so 5 points drop to none.
    /// </summary>
    public static TheoryData<string, Func<TestGame, Command>, string> Commands => new()
    {
        { "a campaign race", _ => End("campaign"), "Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a good start and half of the shifts", _ => End("campaign", start: "PERFECT", shifts: ["PERFECT", "GOOD"]),
            "Durability.DurabilityPercentage 0.94 | CarStatistics.Mileage 1" },
        { "a race in a worn-out car", game => { game.Car.DurabilityState.SetDurabilityUnits(4); return End("campaign"); },
            "Durability.DurabilityPercentage 0 | CarStatistics.Mileage 1" },
        { "a race that ends while the car is being repaired",
            game =>
            {
                game.Car.DurabilityState.SetDurabilityUnits(60);
                game.Run(new CarDurabilityState.InboxWorkshopCarMaintenance("id", "test", TestGame.CarId, MaintenanceType.Paid, 1, 1));
                // The wear comes off both values: the current one falls from 60 to 50 units, and
                // the one that the paid repair aims at from 100 to 90.
                return End("campaign");
            },
            "Durability.DurabilityPercentage 0.5 | Durability.RefreshableDurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a race won in practice", _ => End("practice"), "soft 106 | Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a race lost in practice", _ => End("practice", win: false), "Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a duel won", _ => End("duel"), "soft 107 | Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a duel lost", _ => End("duel", win: false), "soft 102 | Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a duel won with a token", game => { game.AddCar(Token, "boxer", isTokenized: true); return End("duel", car: Token); },
            "soft 107 | hard 13 | PlayerContext.Cars[1].Durability.DurabilityPercentage 0.9 | PlayerContext.Cars[1].CarStatistics.Mileage 1" },
        { "a duel for stakes, for the club", _ => End("stakes", isClubMember: true),
            "hard 12 | Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a division race", _ => End("division"), "points_D 10 | Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a division race beyond the band", game => { game.Hold(PointsD, 95); return End("division"); },
            "hard 14 | points_D 105 | Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a division race to the end of the band", game => { game.Hold(PointsD, 89); return End("division"); },
            "points_D 99 | Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a division race beyond a band once finished",
            game => { game.Hold(PointsD, 95); game.Player.FinishedSubdivisions.Add("rookie"); return End("division"); },
            "points_D 105 | Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a division race lost", game => { game.Hold(PointsD, 9); return End("division", win: false); },
            "points_D 1 | Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a division race lost with too few points", game => { game.Hold(PointsD, 5); return End("division", win: false); },
            "- points_D 5 | Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a division race lost without points", _ => End("division", win: false),
            "Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a division race after the season", game => { game.Pass(TimeSpan.FromDays(700)); return End("division"); },
            "Durability.DurabilityPercentage 0.9 | CarStatistics.Mileage 1" },
        { "a race that there is not", _ => End("gravel"), "refused" },
        { "somebody else's race", _ => End("campaign", player: "ann"), "refused" },
        { "a race in somebody else's car", _ => End("campaign", car: "ghost"), "refused" },

        { "tickets for a duel", _ => new InboxSpendRaceCostCommand("duel", TestGame.CarId, "id", "test"), "ticket 1" },
        { "tickets for a division race", _ => new InboxSpendRaceCostCommand("division", TestGame.CarId, "id", "test"), "ticket 2" },
        { "no tickets left",
            game => { game.Hold(Ticket, 1); return new InboxSpendRaceCostCommand("duel", TestGame.CarId, "id", "test"); }, "refused" },
        { "a race without tickets", _ => new InboxSpendRaceCostCommand("campaign", TestGame.CarId, "id", "test"), "" },
        { "tickets for a race that there is not", _ => new InboxSpendRaceCostCommand("gravel", TestGame.CarId, "id", "test"), "refused" },
        { "tickets for nobody's car", _ => new InboxSpendRaceCostCommand("duel", "ghost", "id", "test"), "refused" },
        { "an extra", _ => new InboxRewardRaceCommand("id", [Of(Soft, 4)], "test"), "soft 104" },
        { "an unknown extra", _ => new InboxRewardRaceCommand("id", [Of(new CurrencyItem("ghost"), 4)], "test"), "refused" },
    };

    [Theory, MemberData(nameof(Commands))]
    public void ARaceWearsTheCarAndIsRewarded(string name, Func<TestGame, Command> command, string changes) => TestGame.Expect(name, command, changes);

    /// <summary>
    /// Check must work out wear and rewards without moving the random state on. Otherwise the
    /// numbers shown beforehand would differ from those that the run applies.
    /// </summary>
    [Fact]
    public void PreviewingTheEndOfARaceDrawsNoRandomNumbersAndShowsTheActualRewards()
    {
        var game = new TestGame();
        // TestBalance builds new cars for every game, so these wider ranges stay in this test. The
        // default wear of 10 to 10 would match whatever was drawn. A maximum of 50 keeps the car
        // above zero, so the subtraction below is exact.
        var wear = game.Car.Balance.ClassRarityParams;
        (wear.DurabilityDecreaseBaseMin, wear.DurabilityDecreaseBaseMax) = (1, 50);
        wear.PvpConfig.WinReward = new RangeRewardBalance { RangeItems = [new(Soft, 0, 1000)] };
        wear.PvpConfig.NftCarWinReward = new RangeRewardBalance { RangeItems = [new(Hard, 0, 1000)] };

        var seen = End("duel");
        var random = game.Context.Rand.State;
        Assert.True(seen.Check(game.Context));
        var (decrease, reward, locked) = (seen.DurabilityDecrease, seen.GetRewards(game.Balance.Game).ToString(), seen.LockedReward.ToString());
        Assert.True(seen.Check(game.Context));
        Assert.Equal((decrease, reward, locked), (seen.DurabilityDecrease, seen.GetRewards(game.Balance.Game).ToString(), seen.LockedReward.ToString()));
        Assert.Equal(random, game.Context.Rand.State);

        // A new command carries no results over from the checks, so it has to arrive at the same
        // numbers from the random state itself.
        game.Run(End("duel"));
        Assert.Equal(100 - decrease, game.Car.DurabilityState.DurabilityUnits);
        Assert.Equal(reward, $"Count:1,Items:soft_x{game.Context.Inventory.GetAmount(Soft) - 100}");
        Assert.NotEqual(random, game.Context.Rand.State);
    }

    /// <summary>
    /// FinishedSubdivisions is the list that stops a band's completion reward from being paid
    /// twice. An event without levels leaves it as it is.
    /// </summary>
    [Fact]
    public void AFinishedLevelIsRemembered()
    {
        var game = new TestGame();
        game.Aggregate.Apply(new DivisionRaceFinished(["rookie", "pro"]));
        game.Aggregate.Apply(new DivisionRaceFinished(null));
        Assert.Equal(["rookie", "pro"], game.Player.FinishedSubdivisions);
    }

    /// <summary>
    /// Builds a race with one player result. The defaults describe a win that saves no wear: "GOOD"
    /// is not a perfect start, and null shifts become an empty list. A loss names "bot" as the
    /// winner.
    /// </summary>
    internal static InboxRaceEndCommand End(
        string mode, bool win = true, string? start = "GOOD", string[]? shifts = null,
        string car = TestGame.CarId, string player = TestGame.PlayerId, bool isClubMember = false)
    {
        var result = new PlayerRaceResultDetails(player, 12, 0, start, 0, [.. shifts ?? []], car);
        var end = new RaceResult("race", win ? player : "bot", [result]);
        // The enum is RaceMode.Campaign whatever the mode name, so the different outcomes in the
        // table come from the balance record with that name; "gravel" has none and is refused.
        var race = new RaceDetails("race", mode, RaceType.Local, RaceMode.Campaign, [new PlayerRaceDetails(player, car)], end);
        return new InboxRaceEndCommand(race, isClubMember, "id", "test");
    }
}
