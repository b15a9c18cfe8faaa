using FixMath;
using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;
using QVX.Cloud.Shared.Utilities;
using QVX.Net.Packets;
using QVX.Race;

namespace QVX.Content;

/// <summary>How far somebody is off the middle of the green, at the launch and in the shifts.</summary>
/// <param name="LaunchRpm">Too low at the start; below 0 too high.</param>
/// <param name="ShiftTicks">Too late in a shift. Counted in time: the revs of most cars end close behind the best ones.</param>
/// <param name="ShiftRpm">Too early in a shift; below 0 too late.</param>
/// <param name="IsOnLimiter">Lets the engine run into its limiter before a shift, and counts the ticks from there.</param>
public sealed record Skill(float LaunchRpm, int ShiftTicks, float ShiftRpm = 0, bool IsOnLimiter = false)
{
    public static readonly Skill Average = new(500, 20);
    public static readonly Skill Beginner = new(1500, 45);

    /// <summary>In the middle of the window below the green.</summary>
    public static readonly Skill GoodShifts = new(0, 0, 750);

    /// <summary>A thousand revs below the green.</summary>
    public static readonly Skill EarlyShifts = new(0, 0, 1375);

    public static readonly Skill LateShifts = new(0, 15, IsOnLimiter: true);

    /// <summary>A grade below the green at the launch and in all shifts but one, and that one too late.</summary>
    public static readonly Skill Learner = GoodShifts with { LaunchRpm = 750, InSecondGear = LateShifts };

    /// <summary>Null when he leaves it like the others.</summary>
    public Skill? InSecondGear { get; init; }

    /// <summary>Ticks on the line before he revs the engine. At full revs they decide where the needle is when the light turns green.</summary>
    public int PedalDelay { get; init; }

    public Skill In(int gear) => gear == 2 && InSecondGear is { } other ? other : this;
}

/// <summary>Drives cars alone over the strip, as fast as the machine can.</summary>
public static class TestDriver
{
    private const int NitroGear = 2;
    private const float HalfWindow = DragRaceLogic.OptimalLaunchWidthInRpm / 2f;

    /// <param name="skill">Null for the driver of all opponents.</param>
    /// <param name="burnout">The grip that a burnout before the start has won; null for a race without.</param>
    /// <param name="driver">Somebody else than the driver of all opponents.</param>
    /// <returns>Seconds, or 0 when the car never arrives.</returns>
    public static float Drive(
        FullCarDesc description, RaceCarUpgradeParams upgrades, Distance distance, Skill? skill = null, float? burnout = null, DriverAi? driver = null) =>
        Run(description, upgrades, distance, skill, burnout, driver).Time;

    /// <inheritdoc cref="Drive"/>
    public static (float Time, int Shifts) Run(
        FullCarDesc description, RaceCarUpgradeParams upgrades, Distance distance, Skill? skill = null, float? burnout = null, DriverAi? driver = null)
    {
        var car = RaceCarFactory.CreateCar(description, isWetAsphalt: false, upgrades);
        var race = DragRaceLogic.CreateRaceForCar(car, enableAI: skill is null, distance.ToValue(), isBurnout: burnout is not null, isWetAsphalt: false);
        race.ApplyBurnout(car, (Fix64)(burnout ?? 0));
        if (driver is not null) race.DriverAi = driver;

        var best = new float[car.NumGears];
        CarCalculator.OptimalLaunchAndShiftPointsRpm(car, description.CarDesc.engine.revLimiter, best);
        var late = 0;
        for (long tick = 1; !race.IsRaceEnded && race.GetRaceFixedTime(tick - 1) < DragRaceLogic.MaxTimeRace; tick++)
        {
            if (skill is not null && race.IsSyncRmpStarted(tick) && tick > skill.PedalDelay) HoldRevs(car, best[0] - HalfWindow - skill.LaunchRpm);
            race.FixedUpdate(tick);
            if (skill is not null && race.IsAutoStarted(tick - DragRaceLogic.FirstDelayGearUpForAI) && !car.IsShifting) Shift(race, car, best, skill, tick, ref late);
        }
        return (race.GetFinishedTime(car), race.GetRaceStats(car).Shifts.Count);
    }

    /// <param name="late">How long the best moment for the next shift is over.</param>
    private static void Shift(DragRaceLogic race, CommonCar car, float[] best, Skill skill, long tick, ref int late)
    {
        var gear = car.PhysCar.gear;
        if (gear > 0 && gear < car.NumGears && IsTime(car, best[gear], skill.In(gear), late))
        {
            if (late++ < skill.In(gear).ShiftTicks) return;
            late = 0;
            race.ApplyControl(car, CarControl.GearUp, tick);
        }
        else if (gear == NitroGear && car.PhysCar.Engine.Nitro is { Attempts: > 0, IsActive: false })
        {
            race.ApplyControl(car, CarControl.Nitro, tick);
        }
    }

    /// <summary>A slipping clutch holds the revs up, and the limiter throws them back: neither says anything about the gear.</summary>
    private static bool IsTime(CommonCar car, float best, Skill skill, int late) => car.PhysCar.clutch == 0
        && (skill.IsOnLimiter ? late > 0 || car.Rpm >= car.EngineRevLimiter : car.Rpm >= best - HalfWindow - skill.ShiftRpm);

    private static void HoldRevs(CommonCar car, float rpm)
    {
        var pedal = (float)car.PhysCar.Engine.Accelerator.Value;
        car.Accelerate = car.Rpm < rpm ? Math.Min(1, pedal + 0.01f) : Math.Max(0, pedal - 0.02f);
    }
}
