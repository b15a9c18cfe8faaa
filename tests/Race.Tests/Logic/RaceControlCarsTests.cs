/*
 * Tests how RaceControlCars queues control packets and applies them to a race at their own ticks.
 * The constructor brings a one-car race to tick 322, past the automatic start at 252, and records
 * each state so that a late input can be replayed. Tests then add packets, call Process for tick
 * 322, and read the gear, the last processed tick and whether anything is left queued.
 */
using QVX.Net.Packets;
using QVX.Race;

namespace QVX.Tests.Logic;

public class RaceControlCarsTests
{
    private readonly DragRaceLogic _race = new();

    public RaceControlCarsTests()
    {
        _race.SetupRace(402.336f, false, false);
        _race.AddCar("sample", TestCars.Build(), null, false, 0);
        _race.StartRace(1, 251, -1, 1, 252);
        for (long tick = 1; tick <= 322; tick++)
        {
            _race.FixedUpdate(tick);
            _race.CollectCarStates(tick);
        }
    }

    [Theory]
    [InlineData(true, 322, CarControl.GearUp, 2, 322)] // In time.
    [InlineData(true, 320, CarControl.GearUp, 2, 320)] // late: replayed from there
    [InlineData(true, 325, CarControl.GearUp, 1, 0)] // not due yet
    [InlineData(true, 40, CarControl.GearUp, 1, 40)] // Before the launch.
    [InlineData(true, 320, CarControl.Unknown, 1, 0)]
    [InlineData(true, 320, CarControl.Start, 1, 320)] // Has started.
    [InlineData(false, 322, CarControl.GearUp, 2, 322)]
    [InlineData(false, 320, CarControl.GearUp, 1, 320)] // the client waits for the server
    public void AnInputTakesEffectAtItsTick(bool isServer, long tick, CarControl control, int gear, long processed)
    {
        var controls = new RaceControlCars(isServer);
        controls.Add(new CarControlPacket(tick, 0, control));
        controls.Process(_race, 322);

        // A processed tick does not imply an effect: the shift at tick 40 and the client's late
        // one are marked as processed, yet the gear stays 1. An Unknown control is discarded
        // without being marked.
        Assert.Equal((gear, processed), (_race.GetCar(0)!.PhysCar.gear, controls.GetCarTickProcessed(0)));
        // Only an input that is not yet due stays queued.
        Assert.Equal(tick > 322, controls.HasControls(0));
    }

    [Fact]
    public void InputsOlderThanTheLastOneAreDropped()
    {
        var controls = new RaceControlCars(isServer: true);
        // With 321 marked as processed, an input for that same tick is no longer new and must be
        // dropped, not applied twice.
        controls.SetCarTickProcessed(0, 321);
        controls.Add(new CarControlPacket(321, 0, CarControl.GearUp));
        controls.Add(new CarControlPacket(322, 2, CarControl.GearUp)); // there is no third car
        controls.Process(_race, 322);

        Assert.Equal(1, _race.GetCar(0)!.PhysCar.gear);
        Assert.False(controls.HasControls(0));
    }
}
