namespace QVX.Tests.Session;

public class ServerClockTests
{
    [Fact]
    public void TheClockIsNeverAheadOfTheBackEndAndIsAskedAgainAfterASleep()
    {
        using var game = TestSession.With();
        Assert.InRange(game.Time.Now - Services.GetTime(), TimeSpan.Zero, TimeSpan.FromSeconds(.1));

        game.Time.Sleep(TimeSpan.FromHours(3));
        Assert.InRange(game.Time.Now - Services.GetTime(), TimeSpan.FromHours(2.9), TimeSpan.FromHours(3));
        game.Run(.5);
        Assert.InRange(game.Time.Now - Services.GetTime(), TimeSpan.Zero, TimeSpan.FromSeconds(.1));
    }

    [Fact]
    public void MissionsLastTheirWholeDayOnADeviceWhoseClockIsLate()
    {
        using var game = TestSession.With();
        game.Lateness = TimeSpan.FromDays(3);
        game.Restart();
        game.SignIn();
        var missions = Services.User.Game.PlayerState.MissionsState.Missions;
        Assert.NotEmpty(missions);
        Assert.All(missions, mission => Assert.True(mission.IsValid(game.Time.Now)));
    }
}
