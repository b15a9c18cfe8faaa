using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.Race.TrafficLight;
using QVX.SerializationData.Balance.Impl;
using QVX.UI;
using Vantra;
using Vyro;

namespace QVX.Tests;

/// <summary>The phases of a race on the player's device, and what depends on them.</summary>
public sealed class RacePhaseTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly OfflineDragRaceProvider _race = new();

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData(false, -1, 0, 250)]
    [InlineData(true, 500, 750, 1000)]
    public void TheFirstTouchOfTheThrottleSchedulesThePhasesOnce(bool hasBurnout, int burnout, int move, int start)
    {
        Begin(hasBurnout);
        Ticks(7);
        Assert.False(_race.RaceIsPrepared || _race.RaceIsMovedToStart || _race.RaceIsStarted);

        _race.ActivateGame();
        Ticks(3);
        _race.ActivateGame();
        Ticks(start - 3);

        var (logic, first) = (_race.Logic, 8);
        Assert.Equal(
            (first, hasBurnout ? first + burnout : -1, first + move, first + start, first + start + 1),
            (logic.PrepareTick, logic.BurnoutTick, logic.MoveToStartTick, logic.StartTick, logic.AutoStartTick));
        Assert.False(_race.RaceIsStarted);
        Assert.Equal(.02f, _race.TimeToStart, 1e-6f);
        Ticks(1);
        Assert.Equal((true, false, 0f, hasBurnout), (_race.RaceIsStarted, _race.RaceIsAutoStart, _race.TimeToStart, _race.RaceIsBurnouted));
    }

    [Fact]
    public void ATimelineOfAnyLengthEndsWithTheBurnout()
    {
        var player = new TimelinePlayer { Timeline = new(new ActiveTrack("smoke", new ActiveShot(0, 19.6))) };
        Scenes.Active.Add(new SceneObject("timeline") { player, new BurnoutTimelineSyncSpeed() });
        Assert.Equal(2, player.Speed, 1e-4f);
    }

    [Fact]
    public void TheClockNeverRunsBackwards()
    {
        _loop.Step(.013);
        Begin(hasBurnout: false);
        _race.ActivateGame();
        var last = float.MinValue;
        for (var i = 0; i < 900; i++)
        {
            _loop.Step(1 / 144.0);
            Assert.True(_race.RaceTime >= last);
            last = _race.RaceTime;
        }
    }

    [Fact]
    public void TheTreeCountsDownInItsOwnSteps()
    {
        Begin(hasBurnout: false);
        var tree = new LogicTrafficLightDragRace(_race, new DragTrafficLightBalance { DelaySecondYellow = .5f, DelayThirdYellow = .5f, DelayGreen = .5f }, default, default);
        var classic = new LogicTrafficLightClassic(_race, new ClassicTrafficLightBalance { DelayGreen = 1 });
        var countdown = new LogicTrafficLightCountdown(_race, 3);
        Assert.Equal("r", Lit());
        _race.ActivateGame();
        Ticks(1);

        // Ticks before the start, and the lamps lit at that time.
        foreach (var (before, lit) in ((int, string)[])[(151, "r"), (149, "r#"), (76, "r#"), (75, "1r#"), (50, "12ry#"), (25, "123ry#"), (0, "123g#!")])
        {
            Ticks((int)(_race.Logic.StartTick - _race.Loop.FixedTick) - before);
            Assert.Equal(lit, Lit());
        }

        string Lit()
        {
            (ITrafficLightData Light, TrafficLightLamp Lamp, string Name)[] lamps =
            [
                (tree, TrafficLightLamp.RaceLineFirst, "1"), (tree, TrafficLightLamp.RaceLineSecond, "2"), (tree, TrafficLightLamp.RaceLineThird, "3"),
                (classic, TrafficLightLamp.ClassicRed, "r"), (classic, TrafficLightLamp.ClassicYellow, "y"), (classic, TrafficLightLamp.ClassicGreen, "g"),
                (countdown, TrafficLightLamp.CountDownDigits, "#"), (countdown, TrafficLightLamp.CountDownGo, "!"),
            ];
            return string.Concat(lamps.Where(lamp => lamp.Light.IsLightOn(lamp.Lamp)).Select(lamp => lamp.Name));
        }
    }

    [Theory, InlineData(6500, 7000), InlineData(6600, 8000), InlineData(11700, 12000), InlineData(500, 1000)]
    public void TheScaleOfTheRevCounterEndsAboveTheLimiter(float limiter, float top) =>
        Assert.Equal(top, HudTachometerModel.GetMaxRevLimiter(limiter));

    private void Begin(bool hasBurnout)
    {
        _race.Setup(402.336f, Surface.ASPHALT, hasBurnout, null, null);
        // A race without any car would be over at once.
        _race.Logic.AddCar("", new CommonCar(new CarDesc(), [], RaceCarFactory.InitialCarMatrix), carId: null, enableAI: false, upgradesRandState: 0);
    }

    private void Ticks(int count)
    {
        for (var i = 0; i < count; i++) _loop.Step(.02);
    }
}
