using FixMath;
using LiteNetLib;
using QVX.Net.Packets;
using QVX.Race;

namespace QVX.Tests.Online;

/// <summary>What a modified client could try. It must gain nothing that an honest client could not have.</summary>
public class ForgedPeerTests
{
    [Theory]
    [InlineData("eve", "wrong key")]
    [InlineData("eve", OnlineRace.Key + " ")]
    [InlineData("nobody", OnlineRace.Key)]
    [InlineData("", OnlineRace.Key)]
    [InlineData("ann", OnlineRace.Key)] // She has a key of her own.
    [InlineData("ann", "eve's key")]
    public void NobodyCanJoinInPlaceOfAnother(string id, string key)
    {
        var online = new OnlineRace().AddCar("ann").AddCar("eve");
        online.Server.Server.BindKey("ann's key", "ann");
        online.Server.Server.BindKey("eve's key", "eve");
        var intruder = online.Join(id, key);
        bool isGone = false;
        bool? isAdmitted = null;
        intruder.Client.OnDisconnected += (_, _, _) => isGone = true;
        intruder.OnAuthConnected += result => isAdmitted = result;

        online.RunUntil(() => isGone);

        // An unknown key is not answered at all.
        Assert.Equal(key is OnlineRace.Key or "eve's key" ? false : null, isAdmitted);
        Assert.Equal(0, online.Server.Updater.Seats.CountReady);
        var (ann, eve) = (online.Join("ann", "ann's key").Drive(), online.Join("eve", "eve's key").Drive());
        online.RunUntil(() => ann.RaceIsFinished && eve.RaceIsFinished);
    }

    [Fact]
    public void NobodyCanTakeABotsCar()
    {
        var online = new OnlineRace().AddCar("ann").AddCar("bot", isBot: true);
        bool? isAdmitted = null;
        online.Join("bot").OnAuthConnected += result => isAdmitted = result;
        online.RunUntil(() => isAdmitted is not null);
        Assert.Equal((false, 0), (isAdmitted, online.Server.Updater.Seats.CountReady));
    }

    public static TheoryData<string> Tricks => [.. s_tricks.Keys];

    /// <summary>What the peer sends at a tick of its own clock, while otherwise driving like everybody else.</summary>
    private static readonly Dictionary<string, Action<RaceClient, long>> s_tricks = new()
    {
        ["endless nitro"] = (eve, tick) => Control(eve, tick + 1, CarControl.Nitro),
        ["an early start"] = (eve, tick) => Control(eve, Math.Min(tick, eve.Updater.DragRace.StartTick - 1), CarControl.Start),
        ["controls for next year"] = (eve, _) => Control(eve, long.MaxValue, CarControl.GearUp),
        ["controls that nobody knows"] = (eve, tick) => Control(eve, tick + 1, (CarControl)77),
        ["shifts for the rival"] = (eve, tick) => Control(eve, tick + 1, CarControl.Unknown, carIndex: 0),
        ["start samples for next year"] = (eve, _) => eve.Client.SendPacket(new StartRpmSynchronizer(10) { Tick = long.MaxValue }, DeliveryMethod.ReliableSequenced),
        ["a second introduction"] = (eve, tick) =>
        {
            if (tick == eve.Updater.DragRace.StartTick) eve.Client.SendPacket(new AuthPacket("ann", false), DeliveryMethod.ReliableSequenced);
        },
        ["noise"] = (eve, tick) => eve.Client.Peer?.Send([.. BitConverter.GetBytes(tick), 1, 2, 3], 0, DeliveryMethod.Unreliable),
    };

    private static readonly Lazy<float[]> s_honestTimes = new(() => RaceAgainst(null).FinishedTimes);

    [Theory, MemberData(nameof(Tricks))]
    public void ATrickNeitherHelpsItsPlayerNorAffectsTheOthers(string trick)
    {
        var times = RaceAgainst(s_tricks[trick]).FinishedTimes;

        Assert.Equal(s_honestTimes.Value[0], times[0]);
        Assert.True(times[1] >= s_honestTimes.Value[1], $"{times[1]} s, honestly {s_honestTimes.Value[1]} s");
    }

    [Fact]
    public void AnAbsurdThrottleValueIsClamped()
    {
        var online = new OnlineRace(isBurnout: true).AddCar("ann").AddCar("eve");
        var (ann, eve) = (online.Join("ann"), online.Join("eve"));
        online.RunUntil(() => online.Race.IsPrepared(online.Server.Loop.FixedTick));
        eve.ApplyBurnoutAccel(Fix64.MaxValue);
        online.RunUntil(() => ann.Updater.DragRace.GetRaceStats(ann.Updater.DragRace.GetCar(1)).Burnout > Fix64.Zero);
        Assert.Equal(Fix64.One, ann.Updater.DragRace.GetRaceStats(ann.Updater.DragRace.GetCar(1)).Burnout);
    }

    /// <summary>Both claim the hottest possible tyres. One has kept the engine speed in the right range, the other has held the throttle down.</summary>
    [Fact]
    public void TyresAreAsHotAsTheThrottleInputsMakeThem()
    {
        var skilled = new long[BurnoutReplay.Ticks];
        var heat = BurnIn(skilled);
        Assert.InRange(heat, .3f, 1);

        var online = new OnlineRace(isBurnout: true, minLatency: 20, maxLatency: 50, lostPercent: 3).AddCar("ann").AddCar("eve");
        var (ann, eve) = (online.Join("ann"), online.Join("eve"));
        Burn(ann, tick => Fix64.FromRaw(skilled[tick]));
        Burn(eve, _ => Fix64.One);
        online.RunUntil(() => online.Race.IsMovedToStart(online.Server.Loop.FixedTick));

        var grips = online.Race.Cars.Select(car => (float)online.Race.GetRaceStats(car).Burnout).ToArray();
        Assert.InRange(grips[0], BurnoutReplay.MaxGrip * .8f * heat, BurnoutReplay.MaxGrip * BurnoutReplay.TapGrip);
        Assert.InRange(grips[1], 0, BurnoutReplay.MaxGrip * .2f);
        foreach (var client in new[] { ann, eve })
            Assert.Equal(grips, client.Updater.DragRace.Cars.Select(car => (float)client.Updater.DragRace.GetRaceStats(car).Burnout));

        // The server has simulated the burnouts on the cars in the race, which must drive on unaffected.
        ann.Drive();
        eve.Drive();
        online.RunUntil(() => ann.RaceIsFinished && eve.RaceIsFinished);
        foreach (var client in new[] { ann, eve })
            Assert.All(client.Updater.DragRace.Cars.Zip(online.FinishedTimes), car => Assert.Equal(car.Second, client.Updater.DragRace.GetFinishedTime(car.First), .05f));
    }

    /// <summary>The zone rises with the heat of the tyres. If the server's heat falls behind, it must not take all later revs for too high.</summary>
    [Fact]
    public void TyresStayHotIfTheThrottleInputsArriveLate()
    {
        var (car, throttle, ticksInZone, pedal) = (TestCars.Build(), new long[BurnoutReplay.Ticks], 0, 0f);
        var zone = new BurnoutZone(car.StandingStartRpmUp, car.EngineRevLimiter, RevScale.GetEnd(car.EngineRevLimiter), BurnoutReplay.MinZone, BurnoutReplay.MaxZone);
        BurnoutReplay.GetHeat(car, tick =>
        {
            var heat = (float)ticksInZone / BurnoutReplay.Ticks;
            var grade = StatisticsUtils.CalculateRpmGrade(car.Rpm, zone.GetTop(heat), zone.GetWidth(heat));
            if (grade == Grade.PERFECT) ticksInZone++;
            if (tick % 3 == 0) pedal = grade switch { Grade.OVERREV => 0, Grade.PERFECT => .6f, _ => 1 }; // once a frame
            return throttle[tick] = ((Fix64)pedal).RawValue;
        }, isTapped: false);

        var reached = (float)ticksInZone / BurnoutReplay.Ticks;
        Assert.InRange(reached, .5f, 1);
        Assert.Equal(reached, BurnoutReplay.GetHeat(car, tick => throttle[Math.Max(0, tick - 2)], isTapped: false), .05f);
    }

    private static void Burn(RaceClient client, Func<int, Fix64> throttle)
    {
        var race = client.Updater.DragRace;
        race.OnFixedUpdate += tick =>
        {
            if (!race.IsBurnouted(tick)) client.ApplyBurnoutAccel(throttle((int)(tick - race.PrepareTick)));
            else if (tick == race.BurnoutTick) client.ApplyBurnout(Fix64.MaxValue);
        };
    }

    /// <returns>The temperature that the tyres have reached.</returns>
    private static float BurnIn(long[] throttle)
    {
        var car = TestCars.Build();
        var (limiter, pedal) = (car.EngineRevLimiter, 0f);
        var zone = new BurnoutZone(car.StandingStartRpmUp, limiter, RevScale.GetEnd(limiter), BurnoutReplay.MinZone * BurnoutReplay.TapZone, BurnoutReplay.MaxZone * BurnoutReplay.TapZone);
        return BurnoutReplay.GetHeat(car, tick =>
        {
            var expected = .7f * tick / BurnoutReplay.Ticks;
            pedal = Math.Clamp(pedal + (car.Rpm < zone.GetTop(expected) - zone.GetWidth(expected) / 2 ? .1f : -.1f), 0, 1);
            return throttle[tick] = ((Fix64)pedal).RawValue;
        }, isTapped: true);
    }

    private static OnlineRace RaceAgainst(Action<RaceClient, long>? trick)
    {
        var online = new OnlineRace().AddCar("ann").AddCar("eve");
        var (ann, eve) = (online.Join("ann").Drive(), online.Join("eve").Drive());
        if (trick is not null) eve.Updater.DragRace.OnFixedUpdate += tick => trick(eve, tick);
        online.RunUntil(() => ann.RaceIsFinished);
        return online;
    }

    private static void Control(RaceClient peer, long tick, CarControl control, int carIndex = 1) =>
        peer.Client.SendPacket(new CarControlPacket(tick, carIndex, control), DeliveryMethod.ReliableOrdered);
}
