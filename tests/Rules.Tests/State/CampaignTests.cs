/*
 * Checks the campaign commands against a test game: starting and finishing a race, granting
 * unlocks and setting the progress. A case prepares the state, returns a command and names the
 * expected changes, which TestGame.Expect compares. LatestPassedRace decides which race may be
 * started and which unlocks were earned, and CurrentRace holds the race that a finish command
 * settles.
 */
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;

namespace QVX.Tests.State;

public class CampaignTests
{
    /// <summary>
    /// The delegates run once a test supplies its game, and changes made by their setup are not
    /// part of the expected text. An empty text means no change. The player starts with 100 soft
    /// and 10 hard: a first win adds 20 soft, a repeated one 5, the end of chapter 1 adds 3 hard,
    /// and the end of chapter 2, which also ends the class, 9. The defeat calls Finished just to
    /// enter the race and drops the command it returns.
    /// </summary>
    public static TheoryData<string, Func<TestGame, Command>, string> Commands => new()
    {
        { "the first race", _ => new StartCampaignRaceCommand(new(1, 1, 1)),
            "CampaignProgress.CurrentRace.ClassOrder 1 | CampaignProgress.CurrentRace.ChapterOrder 1 | CampaignProgress.CurrentRace.RaceOrder 1" },
        { "a race won before", game => { Passed(game, 1, 1, 2); return new StartCampaignRaceCommand(new(1, 1, 1)); },
            "CampaignProgress.CurrentRace.ClassOrder 1 | CampaignProgress.CurrentRace.ChapterOrder 1 | CampaignProgress.CurrentRace.RaceOrder 1" },
        { "a race beyond the next", _ => new StartCampaignRaceCommand(new(1, 1, 2)), "refused" },
        { "a race that is not there", game => { Passed(game, 2, 1, 1); return new StartCampaignRaceCommand(new(1, 1, 3)); }, "refused" },
        { "a race of another class", game => { Passed(game, 1, 2, 1); return new StartCampaignRaceCommand(new(2, 1, 1)); }, "refused" },
        { "a race without a car", game => { game.Player.SelectedCarId = ""; return new StartCampaignRaceCommand(new(1, 1, 1)); }, "refused" },

        { "a victory", game => Finished(game, 0, new(1, 1, 1)),
            "soft 120 | CampaignProgress.LatestPassedRace.RaceOrder 1 | GrantedUnlocks[0] practice" },
        { "a victory at the end of a chapter", game => Finished(game, 1, new(1, 1, 2)),
            "soft 120 | hard 13 | CampaignProgress.LatestPassedRace.RaceOrder 2" },
        { "a victory at the end of a class", game => { Passed(game, 1, 1, 2); return Finished(game, 2, new(1, 2, 1)); },
            "soft 120 | hard 19 | CampaignProgress.LatestPassedRace.ChapterOrder 2 | CampaignProgress.LatestPassedRace.RaceOrder 1 | "
            + "GrantedUnlocks[0] duels" },
        { "a victory once more", game => Finished(game, 1, new(1, 1, 1)), "soft 105" },
        { "a defeat", game => { Finished(game, 0, new(1, 1, 1)); return new FinishCampaignRaceCommand(false); }, "" },
        { "a victory in no race", _ => new FinishCampaignRaceCommand(true), "refused" },

        { "an unlock that was won", game => { Passed(game, 1, 1, 1); return new GrantUnlockCommand("practice"); },
            "GrantedUnlocks[0] practice" },
        { "an unlock once more",
            game => { Passed(game, 1, 1, 1); game.Run(new GrantUnlockCommand("practice")); return new GrantUnlockCommand("practice"); }, "refused" },
        { "an unlock that was not", game => { Passed(game, 1, 1, 2); return new GrantUnlockCommand("duels"); }, "refused" },
        { "no unlock", game => { Passed(game, 1, 1, 2); return new GrantUnlockCommand(null); }, "refused" },
        { "a place back on the ladder",
            game => { Passed(game, 2, 1, 1); game.Player.GrantedUnlocks.AddRange(["practice", "duels", "duels"]); return new SetCampaignProgressCommand("test") { RaceToSet = new(1, 1, 2) }; },
            "- GrantedUnlocks[2] duels | CampaignProgress.LatestPassedRace.ClassOrder 1 | CampaignProgress.LatestPassedRace.RaceOrder 2 | "
            + "GrantedUnlocks[1] practice" },
    };

    [Theory, MemberData(nameof(Commands))]
    public void TheCampaignIsWonRaceByRace(string name, Func<TestGame, Command> command, string changes) => TestGame.Expect(name, command, changes);

    [Fact]
    public void AVictoryReportsItsRewards()
    {
        var game = new TestGame();
        // Race 2 ends chapter 1 but not the class, so the class reward below is empty.
        var finish = (FinishCampaignRaceCommand)Finished(game, 1, new(1, 1, 2));
        // The rewards are read from the command itself, so it has to be executed before they are
        // compared.
        Assert.True(finish.Check(game.Context));
        finish.Execute(game.Context);

        Assert.Equal(("Count:1,Items:soft_x20", "Count:1,Items:hard_x3", "NoItems"),
            (finish.RaceGrantedRewards.ToString(), finish.ChapterGrantedRewards.ToString(), finish.ClassGrantedRewards.ToString()));
    }

    /// <summary>
    /// Sets the progress directly, without granting the rewards or unlocks of the races that are
    /// passed over.
    /// </summary>
    private static void Passed(TestGame game, int carClass, int chapter, int race) =>
        game.Player.CampaignProgress.LatestPassedRace = new(carClass, chapter, race);

    /// <summary>
    /// Enters a race without a start command and returns the command that wins it.
    /// </summary>
    private static Command Finished(TestGame game, int passed, CampaignRace current)
    {
        // For chapter 1, passed is the last race won there, with 0 for none. For a later chapter
        // it is ignored and the case calls Passed itself, as the end of the class does with race
        // (1, 1, 2).
        if (current.ChapterOrder == 1) Passed(game, 1, 1, passed);
        game.Player.CampaignProgress.CurrentRace = current;
        return new FinishCampaignRaceCommand(true);
    }
}
