using QVX.Cloud.Shared;
using QVX.Cloud.Shared.Aggregate.Events;
using QVX.Cloud.Shared.Aggregates;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Extensions;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Cloud.Shared.Utilities;
using QVX.Race;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.Tests.Session;
using QVX.UI;
using static QVX.Tests.NewPlayerGame;

namespace QVX.Tests;

public sealed class MissionTests
{
    private static MissionData Mission(string name) => Services.MissionsProcessor.Missions.Single(mission => mission.Name == name);

    private static string DailyLaunch => Services.MissionsProcessor.Missions.Single(static mission => mission is { TriggerType: MissionTriggerType.LaunchGame, Type: MissionType.Daily }).Name;

    /// <summary>Returns the progress in the client and in the back end.</summary>
    private static (float, float) Progress(string name) =>
        (Mission(name).Progress.CurrentValue, Player.PlayerState.MissionsState.Find(name)!.Progress);

    [Fact]
    public void MissionsOfADayLoseNoProgressAndCountNothingTwice()
    {
        using var game = new NewPlayerGame();
        var (session, completed) = (game.Session, new List<string>());
        MissionsProcessor.MissionCompleted += completed.Add;
        Assert.Equal((1, 1), Progress("daily_0_first_1"));
        game.BuyFirstCar();

        game.WinRace();
        for (var i = 0; i < 3; i++) session.Run(Services.User.ReloadUser());
        game.WinRace();
        Assert.Equal((2, 2), Progress("daily_0_first_2"));
        Assert.Equal((2, 2), Progress("once_win_025"));

        game.Restart();
        Assert.Equal((1, 1), Progress("daily_0_first_1"));
        game.WinRace();
        Assert.Equal((3, 3), Progress("daily_0_first_2"));
        Assert.Equal(["daily_0_first_2"], completed);

        var before = Amount("soft");
        Assert.True(Services.MissionsProcessor.TryClaimReward(Mission("daily_0_first_2")));
        Assert.False(Services.MissionsProcessor.TryClaimReward(Mission("daily_0_first_2")));
        Assert.Equal((before + 80, 40), (Amount("soft"), Amount("activity")));
        session.AssertInSync();
    }

    [Fact]
    public void ARewardWhoseClaimWasLostCanBeClaimedAgain()
    {
        using var game = new NewPlayerGame();
        game.Session.Run(1);
        var mission = Mission("daily_0_first_1");
        game.Session.Link.OnCall = static _ => Fault.Lost;
        Assert.True(Services.MissionsProcessor.TryClaimReward(mission));
        game.Session.Run(10); // the claim is sent again for some seconds
        game.Session.Link.OnCall = static _ => Fault.None;
        game.Session.Run(10);
        Assert.True(Services.MissionsProcessor.TryClaimReward(mission));
        game.Session.AssertInSync();
    }

    [Fact]
    public void AfterMidnightOldMissionsAreReplacedAndTheOthersStillCount()
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar();
        var (old, errors) = (Mission("daily_0_first_1"), new List<string>());
        Vantra.GameLoop.Logged += message =>
        {
            if (message.IsError) errors.Add(message.Text);
        };
        game.Session.Time.Advance(TimeSpan.FromDays(1));
        Assert.False(old.IsValid);
        Assert.False(Services.MissionsProcessor.TryClaimReward(old));
        Assert.False(old.Claimed);
        Assert.Empty(errors);

        game.WinRace();
        game.Session.Run(2);
        Assert.Equal((1, 1), Progress("once_win_025"));
        Assert.Equal((1, 1), Progress(DailyLaunch));
        Assert.All(Services.MissionsProcessor.Missions, mission => Assert.True(mission.IsValid));
        game.Session.AssertInSync();
    }

    /// <summary>On a slow connection, the next race would otherwise start many seconds later.</summary>
    [Fact]
    public void TheNextCallDoesNotWaitForTheProgressOfAllMissions()
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar();
        var calls = 0;
        game.Session.Link.OnCall = _ =>
        {
            calls++;
            return Fault.None;
        };
        Services.RaceEvents.RaiseRaceEnd(new() { RaceId = "", Settings = new() { RaceBalance = Player.GameBalance.GetRaceByMode(RaceMode.Campaign) }, IsWin = true });
        game.Session.Run(Services.Server.MethodExecutor.GetVersion(Player.PlayerId));
        Assert.Equal(2, calls);
    }

    /// <summary>The player has left the first duel after the finish. Its event arrives when they have already joined the second.</summary>
    [Fact]
    public void EachDuelCountsOnceHoweverLateItIsReported()
    {
        using var game = TestSession.With(cars: ["kettra_boxen"]);
        var (counted, number, player) = (new List<MissionTriggerType>(), Services.User.Journal!.Version + 100, Services.User.Game.PlayerId);
        new MissionEventsProcessor().OnMissionTriggered += (type, _) => counted.Add(type);
        var (car, mode) = (Services.User.Game.CurrentCar!.Id, Services.Balance.GetRaceByMode(RaceMode.PvP));
        foreach (var duel in new[] { "first", "second" }) Services.RaceEvents.RaiseRaceJoined(Describe(duel));

        Settle("first", winner: "rival");
        Services.RaceEvents.RaiseRaceEnd(new() { Settings = Describe("second"), IsWin = true });
        Settle("second", winner: player);
        Assert.Equal([MissionTriggerType.CompletePvpDuels, MissionTriggerType.SpendTicket, MissionTriggerType.WinRace, MissionTriggerType.CompletePvpDuels, MissionTriggerType.SpendTicket], counted);

        RaceSettings Describe(string duel) => new() { RaceBalance = mode, DuelId = duel };

        void Settle(string duel, string winner)
        {
            var result = new RaceResult(duel, winner, [new(player, 14, 0, "GOOD", 0, ["GOOD"], car)]);
            var command = new InboxRaceEndCommand(new(duel, mode.Name, RaceType.Remote, mode.Mode, [new(player, car)], result), playerIsClubMember: false, duel, "test");
            game.Core.Events.Append(player, new AggregateEventEnvelop
            {
                Id = duel,
                AggregateAddress = player,
                SequenceNumber = number++,
                Timestamp = game.Time.GetUtcNow().ToUnixTimeMilliseconds(),
                Payload = Serializer.ToBinary(new GameCommandExecutedEvent { CommandExecuted = command, AggregateAddress = player }),
            });
            game.Run(1);
        }
    }

    /// <summary>Otherwise, a mission that was claimed the day before could seem to be open again.</summary>
    [Fact]
    public void TheMissionsOfANewDayAreShownAlsoIfTheResponseIsLost()
    {
        using var game = new NewPlayerGame();
        game.Session.Link.OnCall = static _ => Fault.ResponseLost;
        game.Session.Time.Advance(TimeSpan.FromDays(1));
        game.Session.Run(.5);
        Assert.All(Services.MissionsProcessor.Missions, static mission => Assert.True(mission.IsValid));
    }

    /// <summary>Otherwise, the page would say that all missions are done.</summary>
    [Fact]
    public void TheMissionsOfAnotherPlayerAreNotReadyUntilTheyAreLoaded()
    {
        using var game = new NewPlayerGame();
        var first = Player.PlayerId;
        var signIn = Services.Server.AuthUser.SwitchAndPlatformResignUser(RandomSource.NewId());
        TestWait.Until(() => Services.User.IsReady && Player.PlayerId != first, game.Session.Step);
        Assert.Equal((0, false), (Services.MissionsProcessor.Missions.Count, Services.MissionsProcessor.IsReady));
        game.Session.Run(signIn);
        game.Session.Run(1);
        Assert.True(Services.MissionsProcessor.IsReady);
    }

    [Fact]
    public void MissionsThatAreOnlyInTheResponseBelongToThePlayer()
    {
        using var game = new NewPlayerGame();
        game.Session.Link.Answers["FetchPlayerMissionsCall"] =
            """{"Missions":[{"_missionName":"once_win_025","_progress":3,"_validUntil":"2100-01-01T00:00:00Z"}]}""";
        Services.MissionsProcessor.InvalidateMissionsState();
        game.Session.Run(1);
        Assert.Equal((3, 3), Progress("once_win_025"));
    }

    /// <summary>Happens without a race or any other reason to call the back end, and before updates that can wait.</summary>
    [Fact]
    public void APlayerWhoIsOnlineAtMidnightGetsTheNewMissions()
    {
        using var game = new NewPlayerGame();
        game.Session.Time.Advance(TimeSpan.FromDays(1));
        game.Session.Run(2);
        Assert.All(Services.MissionsProcessor.Missions, static mission => Assert.True(mission.IsValid));

        var page = new MissionsScreenPresenter();
        game.Session.Run(page.UpdateModel());
        Assert.Equal(MissionType.Daily, page.Model.Missions.First(static mission => !mission.Progress.IsDone).Type);
    }

    /// <summary>The new missions arrive with the first call, before the game's own clock has reached the new day.</summary>
    [Fact]
    public void TheStartOfTheGameAlsoCountsOnTheDayOnWhichTheMachineWakesUp()
    {
        using var game = new NewPlayerGame();
        game.Session.Time.Sleep(TimeSpan.FromDays(1));
        game.Session.Run(Services.Server.MethodExecutor.GetVersion(Player.PlayerId));
        game.Session.Run(5);
        Assert.Equal((1, 1), Progress(DailyLaunch));
    }

    /// <summary>Otherwise, the mission would be shown as completed, but could not be claimed.</summary>
    [Fact]
    public void AStartWhoseReportWasLostCountsAsSoonAsThePlayerIsReloaded()
    {
        using var game = new NewPlayerGame();
        game.Session.Link.OnCall = static function => function == BackEndFunction.Aggregate ? Fault.Lost : Fault.None;
        game.Session.Time.Advance(TimeSpan.FromDays(1));
        game.Session.Run(60);
        game.Session.Link.OnCall = static _ => Fault.None;
        game.Session.Run(40);
        Assert.Equal((0, 0), Progress(DailyLaunch));
        game.Session.Run(Services.User.ReloadUser());
        game.Session.Run(1);
        Assert.Equal((1, 1), Progress(DailyLaunch));
    }

    /// <summary>Happens after a clock correction: a regenerated ticket is gone again, and everything is reloaded.</summary>
    [Fact]
    public void ProgressRefusedByTheBackEndDoesNotBlockLaterProgress()
    {
        using var game = new NewPlayerGame();
        game.BuyFirstCar();
        Services.RaceEvents.RaiseRaceEnd(new() { RaceId = "", Settings = new() { RaceBalance = Array.Find(Services.Balance.RaceModes, static mode => mode.Mode == RaceMode.Campaign) }, IsWin = true });
        Services.MissionsProcessor.InvalidateMissionsState();
        game.Session.Run(2);
        game.WinRace();
        Assert.Equal((1, 1), Progress("once_win_025"));
    }
}
