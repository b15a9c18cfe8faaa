/*
 * Follows a player's saved car state, with its installed upgrades and tuning, into the
 * RaceCarUpgradeParams that a race car is built from. The Car helper deserialises a state and
 * initialises it against the shared _balance, whose round numbers make the expected sums easy to
 * check. Further tests cover bots, whose random values must come out equal on server and client
 * for one seed, the upgrade rating, and the choice of a race server region.
 */
using QVX.Cloud.Shared.Aggregate;
using QVX.Cloud.Shared.Aggregates.Commands;
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game;
using QVX.Net.Packets;
using QVX.Race;
using QVX.Serialization;
using QVX.SerializationData.Balance.Impl;
using QVX.SerializationData.Balance.Impl.BotSettings;
using Q2X.RaceServer;
using CarState = QVX.Cloud.Shared.Data.CarState;

namespace QVX.Tests.Logic;

/// <summary>How the state of a player's car becomes a race car.</summary>
public class PlayersCarTests
{
    /// <summary>
    /// Ids and step names here are the ones the Car helper refers to. The two engine steps add up
    /// to 20 + 10 = 30.
    /// </summary>
    private readonly GameBalance _balance = new()
    {
        Cars =
        [
            new() { Id = "boxer", Upgrades = [Step("e1", UpgradeType.Engine, 1, 20), Step("e2", UpgradeType.Engine, 2, 10), Step("n1", UpgradeType.Q2Z, 1, 100)] },
        ],
        TuningBalances =
        [
            new CarNitroTuningBalance { NitroPowerMaxChange = 0.2f, NitroDurationMaxChange = 0.4f },
            new CarPowerTractionTuningBalance { PowerMaxChange = 0.1f, TractionMaxChange = 0.3f },
        ],
    };

    [Fact]
    public void UpgradesAndTuningApplyToTheRaceCar()
    {
        var car = Car("e1", "e2", "n1");
        car.GetTuningState<CarTuningNitroState>()!.SetTuningValue(0.5f);
        car.GetTuningState<CarTuningPowerTractionState>()!.SetTuningValue(1);
        car.GetTuningState<CarTuningGearboxState>()!.SetTuningValue(4.1f);
        car.GetTuningState<CarTuningGearboxState>()!.SetGearTuningValue([3, 2]);

        var test = RaceCarUpgradeParams.CreateForTuningTest(car);
        // Half of the nitro tuning raises torque to 100 × (1 + 0.5 × 0.2) = 110 and shortens the
        // duration to 3 × (1 - 0.5 × 0.4) = 2.4.
        Assert.Equal((30, 110, 2.4f, 1), (test.EngineUpgrade, test.NitroTorque, test.NitroDuration, test.NitroAttempts));
        // Full power tuning gives +0.1 power and -0.3 traction. The result's own gear array is
        // passed back in so that this comparison does not hinge on array identity; its contents
        // are checked separately below.
        Assert.Equal(new TuningParams(4.1f, test.TuningParams.GearboxTuningValue, 0.1f, -0.3f), test.TuningParams);
        Assert.Equal([3, 2], test.TuningParams.GearboxTuningValue!);

        // Nothing of this has been applied to the car yet.
        Assert.Equal(
            new RaceCarUpgradeParams { EngineUpgrade = 30, NitroTorque = 100, NitroDuration = 3, NitroAttempts = 1 },
            RaceCarUpgradeParams.Create(car, useNitro: true));
    }

    [Theory]
    [InlineData(true, 42, 1)]
    [InlineData(false, 0, 0)]
    public void SomeRacesProvideANitroBottle(bool useNitro, float torque, int attempts)
    {
        // This car has no nitro upgrade of its own, so the torque of 42 and the single attempt
        // come from useNitro alone. Without a car the result is one of the two presets.
        var upgrades = RaceCarUpgradeParams.Create(Car("e1"), useNitro);
        Assert.Equal((torque, attempts), (upgrades.NitroTorque, upgrades.NitroAttempts));
        Assert.Equal(useNitro ? RaceCarUpgradeParams.DefaultNitro : RaceCarUpgradeParams.Empty, RaceCarUpgradeParams.Create(null, useNitro));
    }

    [Fact]
    public void ABotHasThePlayersUpgradesAndServerAndClientAgreeOnItsRandomValues()
    {
        // Where minimum and maximum are equal the draw is exact, which allows exact checks. Only
        // torque varies: the upgrade's 20 plus 1 to 5 gives 21 to 25, and a weight draw of 2
        // becomes -2.
        var difficulty = new BotDifficultyBalance
        {
            TorqueMin = 1, TorqueMax = 5, WeightMin = 2, WeightMax = 2, GripMin = 0.5f, GripMax = 0.5f, Burnout = 0.25f,
        };
        CarUpgradesRandomizer server = new(_balance.Cars[0], 99), client = new(_balance.Cars[0], 99);

        var bot = server.Randomize(Car("e1").UpgradesState, difficulty);
        Assert.InRange(bot.EngineUpgrade, 21, 25);
        Assert.Equal((-2, 0.5f, 0, 0.25f), (bot.WeightUpgrade, bot.FrictionUpgrade, bot.NitroAttempts, bot.Burnout));
        // The random state must match as well as the values, or later draws from the two sides
        // would drift apart.
        Assert.Equal((bot, server.RandState), (client.Randomize(Car("e1").UpgradesState, difficulty), client.RandState));
        Assert.NotEqual(server.RandState, new CarUpgradesRandomizer(_balance.Cars[0], 0).RandState);

        var described = new RaceParametersPacket.RaceCar("boxer", "car", HasNitro: false, Ai: true, UpgradesRandState: 99);
        // The client is told only the seed, 99, and must rebuild the same bot from it.
        Assert.Equal(bot, RaceClient.CarParams.From(described, isWetAsphalt: false, Car("e1"), difficulty, default).UpgradeParams);
    }

    [Fact]
    public void UpgradesRaiseTheRatingWithoutChangingTheDescription()
    {
        var desc = TestCars.Describe().CarDesc;
        var stock = CarCalculator.CalculateUpgradeRating(null, desc);
        Assert.InRange(stock, 1001, 2000);
        Assert.True(CarCalculator.CalculateUpgradeRating(Car("e1", "e2").UpgradesState, desc) > stock);
        // The rating without upgrades is taken again, because upgrades written into the shared
        // description by the call before would show up here.
        Assert.Equal(stock, CarCalculator.CalculateUpgradeRating(null, desc));
    }

    [Fact]
    public async Task RegionsAreRequestedUntilThereAreAnyAndTheSelectionIsSent()
    {
        // A null answer must not be kept, so the second call asks again. The third has to use the
        // stored list, since Dequeue throws on an empty queue.
        var answers = new Queue<string[]?>([null, ["eu", "us"]]);
        var sent = new SentCommands();
        var regions = new RaceServerRegionProcessor(() => Task.FromResult(answers.Dequeue()), () => "ann", sent);

        Assert.Null(await regions.GetAvailableRegions());
        Assert.Equal(["eu", "us"], (await regions.GetAvailableRegions())!);
        Assert.Equal(["eu", "us"], (await regions.GetAvailableRegions())!);
        await regions.SetRaceServerRegion("us");
        Assert.Equal(("ann", new SetRaceServerRegionCommand("us")), (sent.Last!.AggregateAddress, sent.Last.Command));
    }

    private CarState Car(params string[] installed)
    {
        var steps = string.Join(',', installed.Select(step => $"'{step}'"));
        // Installed steps are placed in the state through its JSON. Initialize then connects the
        // state to _balance, so it must run before the car is used.
        var car = Serializer.DeserializeFromJson<CarState>($"{{'ExternalId':'boxer','UpgradesState':{{'_installedUpgrades':[{steps}]}}}}")!;
        car.Initialize("car", new UnitInitializer(_balance, new GameTimeManager(new CloudServerTimeProvider())));
        return car;
    }

    private static CarUpgradeBalance Step(string name, UpgradeType type, int order, float value) =>
        new() { Name = name, Base = new() { Type = type }, Tier = new() { Order = 1 }, Order = order, Value = value };

    private sealed class SentCommands : ICommandsExecutor
    {
        public AggregateCommandEnvelop? Last { get; private set; }

        public Task Execute(AggregateCommandEnvelop envelop, CancellationToken cancellationToken)
        {
            // Only the latest envelope is kept. Execute completes synchronously, so Last is set by
            // the time the awaited caller returns.
            Last = envelop;
            return Task.CompletedTask;
        }
    }
}
