/*
 * Tests how a player tries out a tuning and how a command then applies it to the car. A tuning
 * state holds a saved value and a previewed one: SetTuningValue changes the preview,
 * GetTuningCommand turns it into a command, and running that updates the saved value. Try follows
 * this path up to the command, and the table checks the stored result. Further tests cover unsaved
 * previews, the choice of tuning ranges and the types that may be read from JSON.
 */
using System.Runtime.Serialization;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;

namespace QVX.Tests.State;

public class TuningTests
{
    private readonly TestGame _game = new();

    /// <summary>
    /// The indices follow GetTuningStateTypes: 0 is the gearbox, 1 the nitro and 2 the power.
    /// Values out of range are moved to the nearest limit, so a final drive of 0.01 becomes 3.2 and
    /// gears of 99 and 0 become 5 and 0.4. Commands of the wrong shape are refused as a whole: the
    /// gearbox needs its own command type, and a combined command may neither nest nor cover two
    /// cars.
    /// </summary>
    public static TheoryData<string, Func<TestGame, Command>, string> Commands => new()
    {
        { "nitro", game => Try<CarTuningNitroState>(game, 0.1f), "tuningStates[1].value 0.1" },
        { "a gearbox", game => { Gearbox(game).SetGearTuningValue([3, 2.5f]); return Try<CarTuningGearboxState>(game, 4.1f); },
            "- tuningStates[0].gearsValues none | tuningStates[0].gearsValues[0] 3 | tuningStates[0].gearsValues[1] 2.5 | "
            + "tuningStates[0].value 4.1" },
        { "all tunings at once", game => Everything(game), "tuningStates[0].value 4 | tuningStates[1].value 0.1 | tuningStates[2].value 0.2" },
        { "tunings that are nested", game => Everything(game).With([Everything(game)]), "refused" },
        { "the tuning of two cars", game => { game.AddCar("other", "swift"); return Everything(game).With([new("other", typeof(CarTuningNitroState), 1)]); }, "refused" },
        { "more power than there is", _ => new CarTuningState.TuningCommand(TestGame.CarId, typeof(CarTuningPowerTractionState), 1000),
            "tuningStates[2].value 1" },
        { "gears that nobody makes", _ => new CarTuningState.CarGearboxTuningCommand(TestGame.CarId, typeof(CarTuningGearboxState), 0.01m, [99, 0]),
            "- tuningStates[0].gearsValues none | tuningStates[0].gearsValues[0] 5 | tuningStates[0].gearsValues[1] 0.4 | "
            + "tuningStates[0].value 3.2" },
        { "a hundred gears", _ => new CarTuningState.CarGearboxTuningCommand(
            TestGame.CarId, typeof(CarTuningGearboxState), 4, [.. Enumerable.Repeat(3m, 100)]), "refused" },
        { "a final drive without its gears", _ => new CarTuningState.TuningCommand(TestGame.CarId, typeof(CarTuningGearboxState), 4), "refused" },
        { "gears for the nitro", _ => new CarTuningState.CarGearboxTuningCommand(TestGame.CarId, typeof(CarTuningNitroState), 4, [3]), "refused" },
        { "nobody's car", _ => new CarTuningState.TuningCommand("ghost", typeof(CarTuningNitroState), 1), "refused" },
    };

    [Theory, MemberData(nameof(Commands))]
    public void ACommandAppliesAPreviewedTuningToTheCar(string name, Func<TestGame, Command> command, string changes) => TestGame.Expect(name, command, changes);

    [Fact]
    public void APreviewIsDirtyUntilItIsAppliedOrDiscarded()
    {
        var power = _game.Car.GetTuningState<CarTuningPowerTractionState>()!;
        Assert.Equal((0, false, false), (power.GetTuningValue(), power.HasValue(), power.IsDirty()));
        power.SetTuningValue(0.3f);
        Assert.True(power.IsDirty());
        _game.Run(power.GetTuningCommand());
        // A difference of 0.0005 from the saved value is too small to count as a change.
        power.SetTuningValue(0.3005f);
        Assert.Equal((0.3f, false), (power.GetValue(), power.IsDirty()));

        var gearbox = Gearbox(_game);
        Assert.Equal(0, gearbox.GetGearTuningValue(2));
        gearbox.SetGearTuningValue([3, 2]);
        // A longer list extends the preview from two gears to three.
        gearbox.SetGearTuningValue([3, 2, 1]);
        Assert.True(gearbox.IsDirty());
        var command = gearbox.GetTuningCommand();
        // The command must hold a copy of the gears, or this change would reach it. One value
        // replaces just the first gear and leaves 2 and 1. The preview keeps 9, although applying
        // gears limits them to 5.
        gearbox.SetGearTuningValue([9]); // the player continues while the command waits to be sent
        _game.Run(command);
        Assert.Equal([3, 2, 1], gearbox.GetGearsValues()!);
        Assert.Equal([9, 2, 1], gearbox.GetGearsTuningValues()!);
        gearbox.ResetTuning();
        Assert.Equal([3, 2, 1], gearbox.GetGearsTuningValues()!);
    }

    /// <summary>
    /// A car's own list replaces the general ranges per kind of tuning. Its nitro entry is
    /// restricted to class D, so the swift of class C gets no nitro range at all, while the
    /// gearbox, missing from that list, still uses the general "gears".
    /// </summary>
    [Fact]
    public void ACarWithTuningRangesOfItsOwnUsesNoOthers()
    {
        var swift = _game.AddCar("other", "swift").State;
        swift.Balance.Tunings = [new CarNitroTuningBalance { CarClassRestriction = _game.Car.Balance.CarClass }];
        _game.Reload();

        // The state is fetched again, because the variable still refers to the object from before
        // the reload.
        swift = _game.Context.Cars[1].State;
        Assert.Null(swift.GetTuningState<CarTuningNitroState>()!.Balance);
        Assert.Equal("gears", swift.GetTuningState<CarTuningGearboxState>()!.Balance!.Name);
        Assert.Equal(CarTuningState.GetTuningStateTypes(), [typeof(CarTuningGearboxState), typeof(CarTuningNitroState), typeof(CarTuningPowerTractionState)]);
    }

    /// <summary>
    /// CarState shares namespace and assembly with the tuning states, so being one of the game's
    /// own types is not enough to be accepted.
    /// </summary>
    [Theory]
    [InlineData("System.IO.FileInfo")]
    [InlineData("QVX.Cloud.Shared.Data.CarState")]
    public void NoOtherTypeIsEverLoaded(string type)
    {
        var json = Serializer.SerializeToJson(new CarTuningState.TuningCommand(TestGame.CarId, typeof(CarTuningNitroState), 1));
        // Pins the stored form of a type name, which is also the text that the replacement below
        // looks for.
        Assert.Contains("\"_type\":\"QVX.Cloud.Shared.Data.CarTuningNitroState, QVX.Cloud.Shared.Vantra\"", json);
        Assert.Throws<SerializationException>(() =>
            Serializer.DeserializeFromJson<Command>(json.Replace("\"QVX.Cloud.Shared.Data.CarTuningNitroState", $"\"{type}")));
    }

    private static CarTuningGearboxState Gearbox(TestGame game) => game.Car.GetTuningState<CarTuningGearboxState>()!;

    /// <summary>
    /// Starts from the gearbox command and adds the other two, so one command carries all three
    /// kinds of tuning for the same car.
    /// </summary>
    private static CarTuningState.TuningCommand Everything(TestGame game) => ((CarTuningState.TuningCommand)Try<CarTuningGearboxState>(game, 4))
        .With([new(TestGame.CarId, typeof(CarTuningNitroState), .1m), new(TestGame.CarId, typeof(CarTuningPowerTractionState), .2m)]);

    /// <summary>
    /// Leaves the value as a preview on the car and returns the command without running it. The
    /// value has to be set first, since the command takes it from the preview.
    /// </summary>
    private static Command Try<T>(TestGame game, float value) where T : CarTuningState
    {
        var tuning = game.Car.GetTuningState<T>()!;
        tuning.SetTuningValue(value);
        return tuning.GetTuningCommand();
    }
}
