using FixMath;
using QVX.Race;

namespace QVX.Tests.Online;

public class OnlineRaceTests
{
    [Theory]
    [InlineData(0, 0, 0, false, 1)]
    [InlineData(50, 150, 10, false, 2)]
    [InlineData(50, 150, 10, true, 3)]
    [InlineData(150, 350, 20, false, 4)]
    public void BothPlayersEndWithTheServersTimes(int minLatency, int maxLatency, int lostPercent, bool isBurnout, int seed)
    {
        var online = new OnlineRace(isBurnout, minLatency, maxLatency, lostPercent, seed).AddCar("ann").AddCar("ben");
        var (ann, ben) = (online.Join("ann").Drive(shiftRpm: 7000), online.Join("ben").Drive(shiftRpm: 7700));
        if (isBurnout) ann.OnRaceInited += (_, _, _) => ann.ApplyBurnout((Fix64)0.4);

        online.RunUntil(() => ann.RaceIsFinished && ben.RaceIsFinished);

        var served = online.FinishedTimes;
        Assert.All(served, time => Assert.InRange(time, 7, 10));
        Assert.NotEqual(served[0], served[1]);
        foreach (var client in new[] { ann, ben })
        {
            Assert.Equal(served, client.Updater.DragRace.Cars.Select(client.GetFinishedTimeByServer));
            // The race shown on the way was the same, except for corrections after the finish line.
            Assert.All(client.Updater.DragRace.Cars.Zip(served), car => Assert.Equal(car.Second, client.Updater.DragRace.GetFinishedTime(car.First), 0.05f));
        }
    }

    [Fact]
    public void ThePlayerSeesTheRivalFinishAtTheExactTime()
    {
        var online = new OnlineRace(minLatency: 50, maxLatency: 50).AddCar("ann").AddCar("ben");
        var (ann, ben) = (online.Join("ann").Drive(), online.Join("ben").Drive());
        online.RunUntil(() => ann.RaceIsFinished && ben.RaceIsFinished);
        Assert.Equal(online.FinishedTimes, ann.Updater.DragRace.Cars.Select(ann.Updater.DragRace.GetFinishedTime));
    }

    [Fact]
    public void ABotRacesIdenticallyOnServerAndClient()
    {
        var online = new OnlineRace(isBurnout: true, 50, 150, 10).AddCar("ann").AddCar("bot", isBot: true);
        var ann = online.Join("ann").Drive();

        online.RunUntil(() => ann.RaceIsFinished);

        var bot = ann.Updater.DragRace.GetCar(1);
        Assert.Equal(online.FinishedTimes[1], ann.GetFinishedTimeByServer(bot));
        Assert.Equal(online.FinishedTimes[1], ann.Updater.DragRace.GetFinishedTime(bot), 0.02f);
        Assert.True(online.Race.GetRaceStats(online.Race.GetCar(1)).Burnout > Fix64.Zero);
    }

    /// <summary>The HUD exists for a little longer than the connection, and reads the throttle in each frame.</summary>
    [Fact]
    public void LeavingABurnoutDoesNotFloodTheLog()
    {
        var online = new OnlineRace(isBurnout: true).AddCar("ann");
        var ann = online.Join("ann");
        online.RunUntil(() => ann.IsConnected);
        var errors = new List<string>();
        Log.Written += Listen;
        try
        {
            ann.Client.Stop();
            ann.ApplyBurnoutAccel(Fix64.One);
        }
        finally
        {
            Log.Written -= Listen;
        }
        Assert.Empty(errors);

        void Listen(LogMessage message)
        {
            if (message.IsError && message.Text.Contains("CarAccelPacket")) errors.Add(message.Text);
        }
    }

    [Fact]
    public void NobodyWaitsAtTheFinishForAPlayerWhoNeverConnected()
    {
        var online = new OnlineRace().AddCar("ann").AddCar("ben");
        var ann = online.Join("ann").Drive();

        online.RunUntil(() => ann.RaceIsFinished);

        Assert.Equal((0, DragRaceLogic.MaxTimeRace), (online.Race.GetWinner(), online.FinishedTimes[1]));
        Assert.InRange(online.Server.Updater.LastFixedTick * DragRaceLogic.FixedDeltaTimeSec - online.Race.StartTick * DragRaceLogic.FixedDeltaTimeSec, online.FinishedTimes[0], online.FinishedTimes[0] + 1);
        Assert.InRange(online.Race.StartTick, RaceTiming.AutoLaunchOnlineRaceTicks, 2 * RaceTiming.AutoLaunchOnlineRaceTicks);
    }

    [Fact]
    public void PlayersWhoAreNeverReadyAreToldThatThereIsNoRace()
    {
        var online = new OnlineRace(minLatency: 50, maxLatency: 80).AddCar("ann").AddCar("ben");
        var (ann, ben) = (online.Join("ann", isReady: false), online.Join("ben", isReady: false));
        online.RunUntil(() => ann.RaceIsFinished && ben.RaceIsFinished, seconds: 30);
        Assert.True(ann.IsCalledOff && ben.IsCalledOff);
    }

    [Fact]
    public void ACarThatIsLoadedLateStillWaitsForTheStart()
    {
        var online = new OnlineRace().AddCar("ann").AddCar("ben");
        var loading = new TaskCompletionSource();
        var (_, ben) = (online.Join("ann"), online.Join("ben", loading: loading.Task).Drive());
        online.RunUntil(() => online.Race.IsMovedToStart(online.Server.Loop.FixedTick));
        loading.SetResult();
        online.RunUntil(() => ben.Updater.DragRace.IsStarted(ben.Loop.FixedTick));
        Assert.Equal(0, ben.Updater.PlayerCar!.Position.X, 0.1f);
    }

    [Fact]
    public void AServerWithoutPlayersStops()
    {
        var online = new OnlineRace().AddCar("ann").AddCar("ben");
        online.RunUntil(() => online.Race.IsRaceEnded);
        Assert.Equal(RaceTiming.WaitForFirstPlayerTicks, online.Server.Updater.LastFixedTick, 1f);
        var late = online.Join("ann");
        online.RunUntil(() => late.IsCalledOff);
    }

    [Theory]
    [InlineData(100)]
    [InlineData(600)]
    [InlineData(900)]
    public void ARaceEndsEvenIfAPlayerDisappears(long tick)
    {
        var online = new OnlineRace().AddCar("ann").AddCar("ben");
        var (ann, ben) = (online.Join("ann").Drive(), online.Join("ben").Drive());

        online.RunUntil(() => online.Race.IsPrepared(online.Server.Loop.FixedTick - tick + 250));
        ben.Client.Stop();
        online.RunUntil(() => ann.RaceIsFinished);

        Assert.All(online.FinishedTimes, time => Assert.InRange(time, 5, DragRaceLogic.MaxTimeRace));
        Assert.False(ben.Loop is SteppedLoop loop && loop.Pass()); // the race loop ends together with its network connection
    }

    /// <summary>Until then, the players' stakes would be held and they could not start another duel.</summary>
    [Fact]
    public void ARaceThatBothPlayersHaveLeftEndsWithoutAWinner()
    {
        var online = new OnlineRace().AddCar("ann").AddCar("ben");
        var (ann, ben) = (online.Join("ann"), online.Join("ben"));
        online.RunUntil(() => online.Race.IsStarted(online.Server.Loop.FixedTick));
        ann.Client.Stop();
        ben.Client.Stop();
        online.RunUntil(() => online.Race.IsRaceEnded, seconds: 5);
        Assert.Equal(-1, online.Race.GetWinner());
    }

    [Fact]
    public void APlayerCanReconnectUntilTheLaunch()
    {
        var online = new OnlineRace().AddCar("ann").AddCar("ben");
        var lost = online.Join("ben");
        online.RunUntil(() => online.Server.Updater.Seats.CountReady == 1);
        lost.Client.Stop();
        online.RunUntil(() => online.Server.Updater.Seats.CountReady == 0);

        var (ben, ann) = (online.Join("ben").Drive(), online.Join("ann").Drive());
        online.RunUntil(() => online.Race.IsStarted(online.Server.Loop.FixedTick));
        ben.Client.Stop();
        bool? isAdmitted = null;
        online.Join("ben").OnAuthConnected += result => isAdmitted = result;
        online.RunUntil(() => ann.RaceIsFinished);

        Assert.False(isAdmitted);
    }

    [Theory]
    [InlineData(300, -7)]
    [InlineData(0, -0.8)]
    public void AWrongClockIsNoDisadvantage(double annsError, double bensError)
    {
        var online = new OnlineRace(minLatency: 50, maxLatency: 80).AddCar("ann").AddCar("ben");
        var (ann, ben) = (online.Join("ann", clockError: annsError).Drive(), online.Join("ben", clockError: bensError).Drive());

        online.RunUntil(() => ann.RaceIsFinished && ben.RaceIsFinished, seconds: 40);

        Assert.InRange(online.FinishedTimes[0], 7, 10);
        Assert.Equal(online.FinishedTimes[0], online.FinishedTimes[1]);
    }

    [Fact]
    public void PlayersCanJoinAfterTheServersClockWasSet()
    {
        var online = new OnlineRace().AddCar("ann");
        online.RunUntil(() => online.Server.Loop.FixedTick > 0);
        online.Time.SetClock(TimeSpan.FromMinutes(-1));
        var ann = online.Join("ann").Drive();
        online.RunUntil(() => online.Race.IsStarted(online.Server.Loop.FixedTick));
        Assert.Equal(RaceTiming.ClientOffsetTicks, ann.Loop.FixedTick - online.Server.Loop.FixedTick, 2f);
    }

    /// <summary>The state that the server sends because of the rival does not contain such a shift. If it undid the shift, the player would shift twice.</summary>
    [Fact]
    public void AShiftThatIsLateIsNotUndone()
    {
        var online = new OnlineRace(minLatency: 130, maxLatency: 160, lostPercent: 22, seed: 17).AddCar("ann").AddCar("ben");
        var (ann, ben) = (online.Join("ann").Drive(), online.Join("ben").Drive());
        online.RunUntil(() => ann.RaceIsFinished && ben.RaceIsFinished);
        Assert.Equal(online.FinishedTimes[0], online.FinishedTimes[1]);
    }

    [Fact]
    public void ShiftsArriveEvenIfTheServerWasSuspended()
    {
        var online = new OnlineRace().AddCar("ann");
        var ann = online.Join("ann").Drive();
        online.RunUntil(() => online.Race.IsStarted(online.Server.Loop.FixedTick));
        online.SuspendServer(seconds: 4);
        online.RunUntil(() => ann.RaceIsFinished);
        Assert.Equal(ann.Updater.DragRace.GetRaceStats(ann.Updater.PlayerCar).Shifts.Count, online.Race.GetRaceStats(online.Race.GetCar(0)).Shifts.Count);
    }

    [Theory]
    [InlineData(25, 1)]
    [InlineData(35, 0.8f)]
    [InlineData(80, 0.5f)]
    [InlineData(12, 1.52f)]
    [InlineData(-10, 2)]
    public void AClientKeepsItsLeadByAdjustingItsTimeScale(long lead, float timeScale) =>
        Assert.Equal(timeScale, RaceClientUpdater.CalculateTimeScale(lead), 0.0001f);
}
