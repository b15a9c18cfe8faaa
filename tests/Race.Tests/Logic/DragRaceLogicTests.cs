/*
 * Exercises DragRaceLogic from lane assignment through the phase schedule to finish, false start,
 * cancellation and replay. The constructor sets up a quarter-mile race with one car in lane 0; a
 * test then calls StartRace and feeds consecutive ticks to FixedUpdate. Replay additionally needs
 * CollectCarStates after each tick, since it starts from recorded states. Results are read from
 * events, getters or CarState snapshots.
 */
using Plugins.Vyro.Common.Models;
using QVX.Net.Packets;
using QVX.Race;

namespace QVX.Tests.Logic;

public class DragRaceLogicTests
{
    private const float QuarterMile = 402.336f;

    private readonly DragRaceLogic _race = new();
    private readonly CommonCar _car = TestCars.Build();

    public DragRaceLogicTests()
    {
        _race.SetupRace(QuarterMile, isWetAsphalt: false, isBurnout: false);
        _race.AddCar("sample", _car, "car-1", enableAI: false, upgradesRandState: 0);
    }

    [Fact]
    public void TheStripHasTwoLanes()
    {
        // The second lane is still free at this point, so -1 is the answer to adding the same car
        // twice, not to a full strip.
        Assert.Equal(-1, _race.AddCar("sample", _car, null, false, 0));
        Assert.Equal(1, _race.AddCar("bot", TestCars.Build(), null, true, 0));
        Assert.Throws<InvalidOperationException>(() => _race.AddCar("third", TestCars.Build(), null, false, 0));
        // The bot takes a lane but is not counted as a real player.
        Assert.Equal((2, 1), (_race.Cars.Count, _race.CountRealPlayers));
        Assert.Null(_race.GetCar(2));
    }

    /// <summary>The schedule in ticks: prepared at 10, burnout finished at 20, on the line at 30, start at 40, automatic start at 41.</summary>
    [Theory]
    [InlineData(9, "")]
    [InlineData(10, "prepared")]
    [InlineData(20, "prepared burnouted")]
    [InlineData(21, "prepared burnouted shaking")]
    [InlineData(30, "prepared burnouted shaking moved revs")]
    [InlineData(40, "prepared burnouted moved started")]
    [InlineData(41, "prepared burnouted moved started autostarted")]
    public void PhasesFollowTheSchedule(long tick, string phases)
    {
        // Until StartRace supplies a schedule, no phase is on, whatever the tick.
        Assert.Equal("", Phases(tick));
        _race.StartRace(10, 40, 20, 30, 41);
        Assert.Equal(phases, Phases(tick));
        // A tick lasts 0.02 s, so tick 21 gives 19 × 0.02 = 0.38 s, and tick 41, after the start,
        // gives a negative -0.02 s.
        Assert.Equal((40 - tick) * 0.02f, _race.GetTimeToStart(tick), 5);
    }

    [Theory]
    [InlineData(401, 25, 0, false)]
    [InlineData(QuarterMile + 0.5f, 25, 5.9800005f, true)] // Crossed 0.02 s before the end of tick 300.
    [InlineData(QuarterMile + 0.5f, 0, 6.0000005f, true)]
    [InlineData(QuarterMile, 0, 6.0000005f, true)]
    public void TheFinishTimeIsInterpolatedBetweenTicks(float position, float velocity, float time, bool finished)
    {
        // Tick 300 ends at 300 × 0.02 = 6 s. Being 0.5 m past the line at 25 m/s takes 0.5 / 25 =
        // 0.02 s off, giving 5.98. At zero velocity there is nothing to divide by and the tick's
        // own time stands; reaching the line exactly counts as finished.
        Assert.Equal(finished, DragRaceLogic.CheckFinish(position, QuarterMile, velocity, 300 * DragRaceLogic.FixedDeltaTimeSec, out float measured));
        Assert.Equal(time, measured);
    }

    [Fact]
    public void AFalseStartEndsTheRaceForThatCarWhichLoses()
    {
        var rival = TestCars.Build();
        _race.AddCar("rival", rival, null, enableAI: true, 0);
        var finishes = new List<(long, int, float)>();
        _race.OnCarFinished += (tick, index, time) => finishes.Add((tick, index, time));
        // The start is due at tick 251 and the automatic start at 252, so a StartCar at 250 comes
        // one tick early.
        _race.StartRace(1, 251, -1, 1, 252);
        Run(to: 250);

        Assert.True(_race.StartCar(_car, 250));
        // A car can be started only once, so the second call is refused although its tick would
        // have been valid.
        Assert.False(_race.StartCar(_car, 251));
        _race.FixedUpdate(251);
        Assert.Equal([(251L, 0, 1f)], finishes);
        Assert.Equal(1, _car.PhysCar.gear);

        Run(from: 252, to: 302);
        // The offender is still in first gear at 251 and is in neutral by tick 302.
        Assert.Equal(0, _car.PhysCar.gear);

        Run(from: 303, to: 2000);
        Assert.True(_race.IsRaceEnded);
        Assert.True(_race.GetFinishedTime(rival) > 5);
        // Car 0 was reported with time 1, less than the rival's time of over 5, so the winner
        // cannot be found by the lowest time alone.
        Assert.Equal(1, _race.GetWinner());
    }

    [Fact]
    public void TheRaceEndsOnceWithTheTimesOfAllCars()
    {
        var results = new List<DragRaceLogicResultDto>();
        _race.OnRaceEnd += results.Add;
        _race.StartRace(1, 251, -1, 1, 252);
        Run(to: 5000);
        // The race is already over here; forcing it again must not raise OnRaceEnd a second time,
        // which Assert.Single checks.
        _race.ForceFinished();

        var result = Assert.Single(results);
        Assert.Equal(_race.GetFinishedTime(_car), result.CarIdsToTime[0]);
        Assert.Equal(0, _car.PhysCar.gear);
        // The end tick has to fit the time. A time of 12 s is 600 ticks, so the result would have
        // to fall on ticks 850 to 853.
        Assert.InRange(result.Tick - 251, result.CarIdsToTime[0] / 0.02f - 1, result.CarIdsToTime[0] / 0.02f + 2);
    }

    /// <summary>Controls from a server can be due shortly after the finish: those of a bot are sent a second ahead.</summary>
    [Theory, InlineData(CarControl.GearUp), InlineData(CarControl.Nitro)]
    public void AFinishedCarIgnoresControls(CarControl control)
    {
        _race.StartRace(1, 251, -1, 1, 252);
        Run(to: 2000);
        Assert.True(_race.IsRaceEnded);
        var (revs, shifts) = (_car.Rpm, _race.GetRaceStats(_car).Shifts.Count);
        _race.ApplyControl(_car, control, 2000);
        Run(from: 2001, to: 2100);
        Assert.Equal((0, 0, false, shifts), (_car.PhysCar.gear, (float)_car.PhysCar.Engine.Accelerator.PedalInput, _car.PhysCar.Engine.Nitro.IsActive, _race.GetRaceStats(_car).Shifts.Count));
        Assert.InRange(_car.Rpm, 0, revs);
    }

    [Fact]
    public void ACancelledRaceHasNoTimes()
    {
        DragRaceLogicResultDto? result = null;
        _race.OnRaceEnd += dto => result = dto;
        // StartRace was never called, so the result carries tick 0 and the unfinished time -1, and
        // there is no winner.
        _race.ForceFinished();

        Assert.Equal((0, -1f, -1), (result!.Tick, result.CarIdsToTime[0], _race.GetWinner()));
    }

    [Fact]
    public void ALateInputIsAppliedAtItsOwnTickByReplayingTheRace()
    {
        var (inTime, late) = (new DragRaceLogic(), new DragRaceLogic());
        var controls = new[] { (320L, CarControl.GearUp), (400L, CarControl.Nitro), (450L, CarControl.GearUp) };
        foreach (var (race, delay) in new[] { (inTime, 0), (late, 30) })
        {
            race.SetupRace(QuarterMile, false, false);
            race.AddCar("sample", TestCars.Build(), null, false, 0);
            race.StartRace(1, 251, -1, 1, 252);
            // The queue must act as a server, because a client does not replay late inputs itself.
            var queue = new RaceControlCars(isServer: true);
            for (long tick = 1; tick <= 600; tick++)
            {
                foreach (var (due, control) in controls)
                {
                    // The packet arrives late but keeps its due tick: with a delay of 30 the shift
                    // of tick 320 is queued at 350. The last one arrives at 480, well before the
                    // comparison at 600.
                    if (due + delay == tick) queue.Add(new CarControlPacket(due, 0, control));
                }
                race.FixedUpdate(tick);
                queue.Process(race, tick);
                // States are recorded after the inputs of the tick, so a replay from this tick
                // starts with them included.
                race.CollectCarStates(tick);
            }
        }

        Assert.Equal("", inTime.GetCarState(600, 0)!.Value.Diff(late.GetCarState(600, 0)!.Value));
    }

    [Fact]
    public void AnEqualStateCorrectsNothingAndADifferentOneIsReplayedUpToThePresent()
    {
        _race.StartRace(1, 251, -1, 1, 252);
        for (long tick = 1; tick <= 500; tick++)
        {
            _race.FixedUpdate(tick);
            _race.CollectCarStates(tick);
        }
        var past = _race.GetCarState(400, 0)!.Value;
        var present = CarState.Create(_car);

        Assert.False(_race.ResimulationState(0, past, 400, 500, CarControl.Unknown));
        // States were collected only up to tick 500, so there is nothing recorded at 501 to
        // correct.
        Assert.False(_race.ResimulationState(0, past, 501, 501, CarControl.GearUp));
        Assert.False(_race.ResimulationState(0, _race.GetCarState(251, 0)!.Value, 251, 500, CarControl.GearUp)); // Not launched yet.

        var other = _race.GetCarState(410, 0)!.Value;
        // The state of tick 410 is planted at 400 and replayed for 90 ticks to 490. As 410 + 90 =
        // 500, the car must end up exactly as it was at 500, which also shows that the simulation
        // is repeatable.
        Assert.True(_race.ResimulationState(0, other, 400, 490, CarControl.Unknown));
        Assert.Equal(other, _race.GetCarState(400, 0));
        Assert.Equal(present, CarState.Create(_car)); // ten ticks later, from a state ten ticks earlier
        Assert.Equal(present, _race.GetCarState(490, 0));
    }

    private void Run(long to, long from = 1)
    {
        for (long tick = from; tick <= to; tick++) _race.FixedUpdate(tick);
    }

    /// <summary>
    /// Names appear in this fixed order, which the expected strings of the schedule test have to
    /// follow.
    /// </summary>
    private string Phases(long tick) => string.Join(' ', new (string Name, bool IsOn)[]
    {
        ("prepared", _race.IsPrepared(tick)), ("burnouted", _race.IsBurnouted(tick)),
        ("shaking", _race.IsShakingSimulated(tick)),
        ("moved", _race.IsMovedToStart(tick)), ("revs", _race.IsSyncRmpStarted(tick)),
        ("started", _race.IsStarted(tick)), ("autostarted", _race.IsAutoStarted(tick)),
    }.Where(phase => phase.IsOn).Select(phase => phase.Name));
}
