using FixMath;
using LiteNetLib;
using QVX.Net.Packets;
using QVX.Race;

namespace QVX.Tests.Online;

/// <summary>What a changed client may try, and what comes of it: nothing, or what an honest one could have.</summary>
public class ForgedPeerTests
{
    [Theory]
    [InlineData("eve", "wrong key")]
    [InlineData("eve", OnlineRace.Key + " ")]
    [InlineData("nobody", OnlineRace.Key)]
    [InlineData("", OnlineRace.Key)]
    [InlineData("ann", OnlineRace.Key)] // She has a key of her own.
    [InlineData("ann", "eve's key")]
    public void NobodyIsAdmittedInAnothersPlace(string id, string key)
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

        // With a key that fits nobody there is no answer at all.
        Assert.Equal(key is OnlineRace.Key or "eve's key" ? false : null, isAdmitted);
        Assert.Equal(0, online.Server.Updater.Seats.CountReady);
        var (ann, eve) = (online.Join("ann", "ann's key").Drive(), online.Join("eve", "eve's key").Drive());
        online.RunUntil(() => ann.RaceIsFinished && eve.RaceIsFinished);
    }

    [Fact]
    public void NobodySitsInABotsCar()
    {
        var online = new OnlineRace().AddCar("ann").AddCar("bot", isBot: true);
        bool? isAdmitted = null;
        online.Join("bot").OnAuthConnected += result => isAdmitted = result;
        online.RunUntil(() => isAdmitted is not null);
        Assert.Equal((false, 0), (isAdmitted, online.Server.Updater.Seats.CountReady));
    }

    public static TheoryData<string> Tricks => [.. s_tricks.Keys];

    /// <summary>What the peer sends at a tick of its own clock, besides driving like everybody else.</summary>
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
    public void ATrickWinsNothingAndHarmsNobody(string trick)
    {
        var times = RaceAgainst(s_tricks[trick]).FinishedTimes;

        Assert.Equal(s_honestTimes.Value[0], times[0]);
        Assert.True(times[1] >= s_honestTimes.Value[1], $"{times[1]} s, honestly {s_honestTimes.Value[1]} s");
    }

    [Fact]
    public void AbsurdGripAndPedalAreBroughtBackIntoBounds()
    {
        var online = new OnlineRace(isBurnout: true).AddCar("ann").AddCar("eve");
        var (ann, eve) = (online.Join("ann"), online.Join("eve"));
        Fix64? heard = null;
        ann.Updater.DragRace.OnFixedUpdate += _ => heard = ann.Updater.DragRace.GetRaceStats(ann.Updater.DragRace.GetCar(1)).Burnout;
        online.RunUntil(() => online.Race.IsPrepared(online.Server.Loop.FixedTick));

        eve.ApplyBurnoutAccel(Fix64.MaxValue);
        online.RunUntil(() => heard > Fix64.Zero);
        Assert.Equal(Fix64.One, heard);

        // A touch of the pedal warms no tyres.
        eve.ApplyBurnout(Fix64.MaxValue);
        online.RunUntil(() => heard != Fix64.One);
        Assert.InRange((float)heard!.Value, 0, .1f);

        online.RunUntil(() =>
        {
            eve.ApplyBurnoutAccel(Fix64.One);
            return online.Race.IsBurnouted(online.Server.Loop.FixedTick);
        });
        eve.ApplyBurnout(Fix64.MaxValue);
        online.RunUntil(() => heard == InputLimits.MaxBurnout);
        Assert.Equal(InputLimits.MaxBurnout, online.Race.GetRaceStats(online.Race.GetCar(1)).Burnout);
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
