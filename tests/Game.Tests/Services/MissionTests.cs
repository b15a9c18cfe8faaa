using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using static QVX.Tests.TestEvening;

namespace QVX.Tests;

public sealed class MissionTests
{
    private static MissionData Mission(string name) => Services.MissionsProcessor.Missions.Single(mission => mission.Name == name);

    /// <summary>Here, and at the back end.</summary>
    private static (float, float) Progress(string name) =>
        (Mission(name).Progress.CurrentValue, Player.PlayerState.MissionsState.Find(name)!.Progress);

    [Fact]
    public void ADayOfMissionsLosesNothingAndCountsNothingTwice()
    {
        using var evening = new TestEvening();
        var (session, completed) = (evening.Session, new List<string>());
        MissionsProcessor.MissionCompleted += completed.Add;
        Assert.Equal((1, 1), Progress("daily_0_first_1"));
        evening.BuyFirstCar();

        evening.WinRace();
        for (var i = 0; i < 3; i++) session.Run(Services.User.ReloadUser());
        evening.WinRace();
        Assert.Equal((2, 2), Progress("daily_0_first_2"));
        Assert.Equal((2, 2), Progress("once_win_025"));

        evening.Restart();
        Assert.Equal((1, 1), Progress("daily_0_first_1"));
        evening.WinRace();
        Assert.Equal((3, 3), Progress("daily_0_first_2"));
        Assert.Equal(["daily_0_first_2"], completed);

        var before = Amount("soft");
        Assert.True(Services.MissionsProcessor.TryClaimReward(Mission("daily_0_first_2")));
        Assert.False(Services.MissionsProcessor.TryClaimReward(Mission("daily_0_first_2")));
        Assert.Equal((before + 80, 40), (Amount("soft"), Amount("activity")));
        session.AssertSame();
    }

    [Fact]
    public void AfterMidnightOldMissionsGiveWayAndTheOthersStillCount()
    {
        using var evening = new TestEvening();
        evening.BuyFirstCar();
        var old = Mission("daily_0_first_1");
        evening.Session.Time.Advance(TimeSpan.FromDays(1));
        Assert.False(old.IsValid);
        Assert.False(Services.MissionsProcessor.TryClaimReward(old));
        Assert.False(old.Claimed);

        evening.WinRace();
        evening.Session.Run(2);
        Assert.Equal((1, 1), Progress("once_win_025"));
        Assert.Equal((1, 1), Progress(Services.MissionsProcessor.Missions.Single(static mission => mission is { TriggerType: MissionTriggerType.LaunchGame, Type: MissionType.Daily }).Name!));
        Assert.All(Services.MissionsProcessor.Missions, mission => Assert.True(mission.IsValid));
        evening.Session.AssertSame();
    }

    [Fact]
    public void MissionsThatOnlyTheAnswerTellsOfAreThePlayers()
    {
        using var evening = new TestEvening();
        evening.Session.Link.Answers["FetchPlayerMissionsCall"] =
            """{"Missions":[{"_missionName":"once_win_025","_progress":3,"_validUntil":"2100-01-01T00:00:00Z"}]}""";
        Services.MissionsProcessor.InvalidateMissionsState();
        evening.Session.Run(1);
        Assert.Equal((3, 3), Progress("once_win_025"));
    }

    /// <summary>Without a race, and without any other reason to ask the back end. They come before those that can wait.</summary>
    [Fact]
    public void WhoeverIsStillThereAtMidnightGetsTheMissionsOfTheNewDay()
    {
        using var evening = new TestEvening();
        evening.Session.Time.Advance(TimeSpan.FromDays(1));
        evening.Session.Run(2);
        Assert.All(Services.MissionsProcessor.Missions, static mission => Assert.True(mission.IsValid));

        var page = new MissionsScreenPresenter();
        evening.Session.Run(page.UpdateModel());
        Assert.Equal(MissionType.Daily, page.Model.Missions.First(static mission => !mission.Progress.IsDone).Type);
    }

    /// <summary>As when a clock is put right: a ticket that had come back by it is gone, and all is read anew.</summary>
    [Fact]
    public void WhatTheBackEndRefusesToCountHoldsUpNothingLater()
    {
        using var evening = new TestEvening();
        evening.BuyFirstCar();
        Services.RaceEvents.TellEnd(new() { RaceId = "", Settings = new() { RaceBalance = Array.Find(Services.Balance.RaceModes, static mode => mode.Mode == RaceMode.Campaign) }, IsWin = true });
        Services.MissionsProcessor.InvalidateMissionsState();
        evening.Session.Run(2);
        evening.WinRace();
        Assert.Equal((1, 1), Progress("once_win_025"));
    }
}
