using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

public class MissionTests
{
    public static TheoryData<string, Func<TestGame, Command>, string> Commands => new()
    {
        { "progress", game => Mission(game, 0, new UpdateMissionProgressCommand("win_3", 2)), "Missions.Missions[0].progress 2" },
        { "progress when the time is over",
            game => { Mission(game, 0, null!); game.Pass(TimeSpan.FromDays(1)); return new UpdateMissionProgressCommand("win_3", 2); }, "refused" },
        { "progress of a mission that the player hasn't got", _ => new UpdateMissionProgressCommand("win_3", 2), "refused" },
        { "a reward", game => Mission(game, 3, new ClaimMissionRewardCommand("win_3")),
            "soft 150 | activity 20 | Missions.Missions[0].claimed True" },
        { "a reward too early", game => Mission(game, 2.9f, new ClaimMissionRewardCommand("win_3")), "refused" },
        { "a reward again",
            game => { game.Run(Mission(game, 3, new ClaimMissionRewardCommand("win_3"))); return new ClaimMissionRewardCommand("win_3"); },
            "refused" },
        { "a step of the day", game => { game.Hold(Activity, 20); return new ClaimDailyRewardCommand("step_20"); },
            "hard 11 | Missions.ClaimedDailyRewards[0] step_20" },
        { "a step of the day too early", game => { game.Hold(Activity, 19); return new ClaimDailyRewardCommand("step_20"); }, "refused" },
        { "a step of the day again",
            game => { game.Hold(Activity, 20).Run(new ClaimDailyRewardCommand("step_20")); return new ClaimDailyRewardCommand("step_20"); },
            "refused" },
        { "a step that is not there", game => { game.Hold(Activity, 20); return new ClaimDailyRewardCommand("step_30"); }, "refused" },
        { "a new day", game => Mission(game, 3, new UpdateMissionsStateCommand([MissionProgressState.Create("win_3", game.Now.AddDays(2))])),
            "Missions.Missions[0].progress 0 | Missions.Missions[0].validUntil 2.00:00:00" },
        { "a new day with a mission that is none", _ => new UpdateMissionsStateCommand([null!]), "refused" },
        { "a new day's points", game => { game.Hold(Activity, 35); return new ResetDailyMissionsCurrencyCommand(); }, "- activity 35" },
    };

    [Theory, MemberData(nameof(Commands))]
    public void AMissionIsRewardedOnceAndInTime(string name, Func<TestGame, Command> command, string changes) => TestGame.Expect(name, command, changes);

    [Fact]
    public void MissingMissionsFromTheBackEndAreAnEmptyList()
    {
        var missions = new MissionsState { Missions = null!, ClaimedDailyRewards = null! };

        Assert.False(missions.Contains("win_3"));
        missions.Add(MissionProgressState.Create("win_3", TestGame.Start));
        missions.ClearInvalid(TestGame.Start);
        Assert.Empty(missions.Missions);
    }

    private static Command Mission(TestGame game, float progress, Command command)
    {
        game.Player.MissionsState.Add(MissionProgressState.Create("win_3", game.Now.AddDays(1)));
        game.Player.MissionsState.Missions[0].Progress = progress;
        return command;
    }
}
