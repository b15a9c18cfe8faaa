/*
 * Checks the jobs done on a car, which are upgrades, new looks and repairs, and the payment that
 * ends a wait early. Some helpers build the commands, with defaults for what a case doesn't care
 * about; others, such as Upgraded and Worn, first bring the game into the needed state. Jobs pairs
 * the results with the expected changes, which TestGame.Expect compares. A separate test sets the
 * clock back while jobs are running.
 */
using QVX.Cloud.Shared.Data;
using QVX.Cloud.Shared.Game.Commands;
using QVX.SerializationData.Balance.Impl;
using static QVX.Tests.State.TestBalance;

namespace QVX.Tests.State;

public class CarJobTests
{
    /// <summary>
    /// The test car already has the Stock look, so painting it again changes no part and costs
    /// nothing. Winged differs from it by one spoiler; the with expression makes a copy and leaves
    /// Stock as it is.
    /// </summary>
    private static readonly Customize Stock = new() { StockMaterial = CustomizationVariant.S, SmokeColor = "#FFFFFFFF" };
    private static readonly Customize Winged = Stock with { BodyKits = new() { Spoiler = CustomizationVariant.B } };

    /// <summary>
    /// The time and cost arguments are factors: with 0.5, the first engine step takes 5 minutes and
    /// 5 soft instead of 10 and 10. A maxLevel of 1 rules out Engine_1_2.
    /// </summary>
    private static CarUpgradesState.InboxWorkshopCarUpgrade Upgrade(
        string step, int maxLevel = 8, float time = 1, float cost = 1, string car = TestGame.CarId) =>
        new("id", "test", car, "boxer_" + step, maxLevel, time, cost);

    /// <summary>
    /// A look that changes nothing still takes 3 minutes, and a new rim adds 15. The cost factor
    /// affects just the price: at 2, the rim costs 30 soft but the job still takes 18 minutes.
    /// </summary>
    private static CustomizationState.InboxWorkshopCarCustomize Paint(Customize look, float time = 1, float cost = 1) =>
        new("id", "test", TestGame.CarId, look, TimeSpan.FromMinutes(2), time, cost);

    /// <summary>
    /// The cost factor stays 1, so cases vary just the kind of repair, its duration and the car.
    /// </summary>
    private static CarDurabilityState.InboxWorkshopCarMaintenance Maintain(MaintenanceType type, float time = 1, string car = TestGame.CarId) =>
        new("id", "test", car, type, time, 1);

    /// <summary>
    /// The wait lasts from now until minutesLeft from now; a negative number describes one that is
    /// already over.
    /// </summary>
    private static InboxTimerSkip Skip(TestGame game, DebugTimerType type, double minutesLeft, bool free = false) =>
        new("id", "test", TestGame.CarId, game.Now, game.Now.AddMinutes(minutesLeft), type, free);

    /// <summary>
    /// Expected end times are offsets on the game's clock: a step begun at minute 10 that takes 40
    /// ends at 50. Another step is refused 9 minutes into a 10-minute one. A paid repair from 60
    /// units takes 80 soft and 40 seconds, halved to 20 by the time factor, and 79 soft are too
    /// few. Skipping 10 minutes of an upgrade takes 25 hard and 10.34 minutes of a workshop wait
    /// 26, while a wait already over costs nothing. An infinite factor is refused, since such a job
    /// would have no end.
    /// </summary>
    public static TheoryData<string, Func<TestGame, Command>, string> Jobs => new()
    {
        { "the first step", _ => Upgrade("Engine_1_1"),
            "soft 90 | Upgrades.installedUpgrades[0] boxer_Engine_1_1 | Upgrades.installingUpgrade boxer_Engine_1_1 | Upgrades.timeUpdate 00:10:00 | Upgrades.timeDuration 00:10:00" },
        { "the first step for half the price and time", _ => Upgrade("Engine_1_1", time: 0.5f, cost: 0.5f),
            "soft 95 | Upgrades.installedUpgrades[0] boxer_Engine_1_1 | Upgrades.installingUpgrade boxer_Engine_1_1 | Upgrades.timeUpdate 00:05:00 | Upgrades.timeDuration 00:05:00" },
        { "the second step first", _ => Upgrade("Engine_1_2"), "refused" },
        { "a step while another is being installed", game => Upgraded(game, 9, Upgrade("Q2Z_1_1")), "refused" },
        { "the next step", game => Upgraded(game, 10, Upgrade("Engine_1_2")),
            "soft 50 | Upgrades.installedUpgrades[1] boxer_Engine_1_2 | Upgrades.installingUpgrade boxer_Engine_1_2 | Upgrades.timeUpdate 00:50:00 | Upgrades.timeDuration 00:40:00" },
        { "a step above the workshop's level", game => Upgraded(game, 10, Upgrade("Engine_1_2", maxLevel: 1)), "refused" },
        { "a step without the money", game => { game.Hold(Soft, 9); return Upgrade("Engine_1_1"); }, "refused" },
        { "a step for ever", _ => Upgrade("Engine_1_1", time: float.PositiveInfinity), "refused" },
        { "a step for nobody's car", _ => Upgrade("Engine_1_1", car: "ghost"), "refused" },
        { "a step that the car has not", _ => Upgrade("Wing_1_1"), "refused" },

        { "a look of many parts", _ => Paint(Winged with { StockMaterial = CustomizationVariant.A, SmokeColor = "#FF0000FF" }),
            "soft 65 | Customization.timeUpdate 00:38:00 | Customization.timeDuration 00:38:00 | Customization.Customization.StockMaterial 0 | "
            + "Customization.Customization.BodyKits.Spoiler 1 | Customization.Customization.SmokeColor #FF0000FF" },
        { "the same look again", _ => Paint(Stock, time: 0.5f), "Customization.timeUpdate 00:01:30 | Customization.timeDuration 00:01:30" },
        { "a part taken off", game => { game.Car.Customization = Winged; return Paint(Stock); },
            "Customization.timeUpdate 00:03:00 | Customization.timeDuration 00:03:00 | Customization.Customization.BodyKits.Spoiler none" },
        { "a rim for twice the price", _ => Paint(Stock with { Rim = "star_5" }, cost: 2),
            "soft 70 | Customization.timeUpdate 00:18:00 | Customization.timeDuration 00:18:00 | Customization.Customization.Rim star_5" },
        { "a rim that is not on sale", _ => Paint(Stock with { Rim = "star_6" }), "refused" },
        { "a part that is not on sale", _ => Paint(Stock with { BodyKits = new() { Spoiler = CustomizationVariant.C } }), "refused" },
        { "a part that other cars have", _ => Paint(Stock with { BodyKits = new() { Spoiler = CustomizationVariant.D } }), "refused" },
        { "a colour that is none", _ => Paint(Stock with { PaintColor = "#REDDISH" }), "refused" },
        { "a look for ever", _ => Paint(Winged, time: float.PositiveInfinity), "refused" },
        { "a look without the money", game => { game.Hold(Soft, 19); return Paint(Winged); }, "refused" },

        { "a repair in half the time", game => Worn(game, 60, Maintain(MaintenanceType.Paid, time: 0.5f)),
            "soft 20 | Durability.timeUpdate 00:00:20 | Durability.timeDuration 00:00:20 | Durability.RefreshableDurabilityPercentage 1 | "
            + "Durability.MaintenanceType 1" },
        { "a free repair", game => Worn(game, 25, Maintain(MaintenanceType.Free)),
            "Durability.timeUpdate 00:02:30 | Durability.timeDuration 00:02:30 | Durability.RefreshableDurabilityPercentage 0.5 | "
            + "Durability.MaintenanceType 2" },
        { "a repair for ever", game => Worn(game, 60, Maintain(MaintenanceType.Paid, time: float.PositiveInfinity)), "refused" },
        { "a free repair of what it doesn't reach", game => Worn(game, 50, Maintain(MaintenanceType.Free)), "refused" },
        { "a repair of a perfect car", _ => Maintain(MaintenanceType.Paid), "refused" },
        { "a repair without the money", game => Worn(game.Hold(Soft, 79), 60, Maintain(MaintenanceType.Paid)), "refused" },
        { "a second free repair", game => Worn(FreeRepairOfAnotherCar(game), 25, Maintain(MaintenanceType.Free)), "refused" },

        { "the end of an upgrade", game => Upgraded(game.Hold(Hard, 30), 0, Skip(game, DebugTimerType.Upgrade, 10)),
            "hard 5 | Upgrades.timeUpdate 00:00:00 | Upgrades.timeDuration 00:00:00" },
        { "the end of a repair",
            game => { game.Run(Worn(game, 60, Maintain(MaintenanceType.Paid))); return Skip(game, DebugTimerType.Maintenance, 0.5); },
            "hard 4 | Durability.timeUpdate 00:00:00 | Durability.timeDuration 00:00:00 | Durability.DurabilityPercentage 1 | "
            + "Durability.RefreshableDurabilityPercentage 0 | Durability.MaintenanceType 0" },
        { "the end of a paint job, for free", game => { game.Run(Paint(Stock)); return Skip(game, DebugTimerType.Customisation, 10, free: true); },
            "Customization.timeUpdate 00:00:00 | Customization.timeDuration 00:00:00" },
        { "the end of a wait, with a part of a minute", game => Skip(game.Hold(Hard, 30), DebugTimerType.Workshop, 10.34), "hard 4" },
        { "the end of what is over", game => Skip(game, DebugTimerType.Workshop, -3), "" },
        { "an end that is too dear", game => Skip(game, DebugTimerType.Workshop, 10), "refused" },
        { "an end for nobody's car",
            game => new InboxTimerSkip("id", "test", "ghost", game.Now, game.Now, DebugTimerType.Maintenance, true), "refused" },
    };

    [Theory, MemberData(nameof(Jobs))]
    public void AJobTakesItsPriceAndItsTime(string name, Func<TestGame, Command> command, string changes) => TestGame.Expect(name, command, changes);

    /// <summary>The clock is a year ahead by mistake, and then corrected.</summary>
    [Fact]
    public void AJobStartedWithAWrongClockTakesNoLongerThanItsOwnDuration()
    {
        // With 1000 soft, a lack of money can't be the reason for a refusal.
        var game = new TestGame().Hold(Soft, 1000);
        game.Pass(TimeSpan.FromDays(365));
        // The wear has to be set before the jobs run, because a repair of a perfect car is
        // refused.
        game.Car.DurabilityState.SetDurabilityUnits(60);
        Command[] jobs = [Upgrade("Engine_1_1"), Paint(Stock), Maintain(MaintenanceType.Paid)];
        // Select is lazy, so this assertion is what runs the jobs; without it none of them would
        // have started.
        Assert.DoesNotContain("refused", jobs.Select(job => game.Run(job)));
        // The deadline is five hours after the wrong time, and so about a year after the corrected
        // one.
        game.Player.MissionsState.Add(MissionProgressState.Create("win_3", game.Now.AddHours(5)));

        // The clock is corrected before the reload, so that the loaded state is measured against
        // the right time.
        game.Now = TestGame.Start;
        game.Reload();

        // The jobs have their full length left: 10 minutes, 3 minutes, and 40 seconds for the
        // repair from 60 units. End times kept from the wrong clock would add a year to them.
        Assert.Equal(
            (TimeSpan.FromMinutes(10), TimeSpan.FromMinutes(3), TimeSpan.FromSeconds(40)),
            (game.Car.UpgradesState.RemainingTime, game.Car.CustomizationState.InstallationEnd - game.Now, game.Car.DurabilityState.RemainingMaintenanceTime));
        // The mission doesn't keep its five hours; its deadline becomes one day after the
        // corrected time.
        Assert.Equal(game.Now.AddDays(1), game.Player.MissionsState.Missions[0].ValidUntil);
    }

    /// <summary>
    /// Starts the first engine step, lets the time pass and hands back the command. As an argument,
    /// the command is built before the wait, so one that holds game.Now, such as from Skip, would
    /// keep the earlier time; that case passes 0 minutes.
    /// </summary>
    private static Command Upgraded(TestGame game, int minutesAgo, Command command)
    {
        // A failed setup has to stop the test here, or a case that expects a refusal could pass
        // for the wrong reason.
        Assert.NotEqual("refused", game.Run(Upgrade("Engine_1_1")));
        game.Pass(TimeSpan.FromMinutes(minutesAgo));
        return command;
    }

    /// <summary>
    /// Sets the wear at once, so it is in place when the returned command runs. A repair needs
    /// something to restore: a free one is refused at 50 units but accepted at 25.
    /// </summary>
    private static Command Worn(TestGame game, int units, Command command)
    {
        game.Car.DurabilityState.SetDurabilityUnits(units);
        return command;
    }

    /// <summary>
    /// Spends the free repair on a second car. The car under test has had none, so the refusal that
    /// follows shows that the limit holds across the player's cars.
    /// </summary>
    private static TestGame FreeRepairOfAnotherCar(TestGame game)
    {
        game.AddCar("other", "boxer").State.DurabilityState.SetDurabilityUnits(25);
        Assert.NotEqual("refused", game.Run(Maintain(MaintenanceType.Free, car: "other")));
        return game;
    }
}
