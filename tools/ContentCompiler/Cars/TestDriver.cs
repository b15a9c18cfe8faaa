using FixMath;
using Plugins.Vyro.Common.Models;
using Q2X.RaceServer.Common;
using QVX.Cloud.Shared.Utilities;
using QVX.Net.Packets;
using QVX.Race;

namespace QVX.Content;

/// <summary>How far a driver misses the centre of the green range, at the launch and in shifts.</summary>
/// <param name="LaunchRpm">How much too low the engine speed is at the launch; negative if too high.</param>
/// <param name="ShiftTicks">
/// How late shifts are. This is counted in time, as the best shift points of most cars are close to their maximum engine speed.
/// </param>
/// <param name="ShiftRpm">How early shifts are; negative if late.</param>
/// <param name="IsOnLimiter">Whether the engine reaches its limiter before each shift. The ticks are then counted from there.</param>
public sealed record Skill(float LaunchRpm, int ShiftTicks, float ShiftRpm = 0, bool IsOnLimiter = false)
{
    public static readonly Skill Average = new(500, 20);
    public static readonly Skill Beginner = new(1500, 45);

    /// <summary>In the middle of the range below the green one.</summary>
    public static readonly Skill GoodShifts = new(0, 0, 750);

    /// <summary>A thousand rpm below the green range.</summary>
    public static readonly Skill EarlyShifts = new(0, 0, 1375);

    public static readonly Skill LateShifts = new(0, 15, IsOnLimiter: true);

    /// <summary>One grade below the best at the launch and in all shifts but one, which is late.</summary>
    public static readonly Skill Learner = GoodShifts with { LaunchRpm = 750, InSecondGear = LateShifts };

    /// <summary>The skill in second gear; null if it is the same as in others.</summary>
    public Skill? InSecondGear { get; init; }

    /// <summary>
    /// Ticks between reaching the start line and revving the engine. At full throttle, they decide where between two bounces off the
    /// limiter the engine is when the light turns green.
    /// </summary>
    public int PedalDelay { get; init; }

    public Skill In(int gear) => gear == 2 && InSecondGear is { } other ? other : this;
}

/// <summary>Drives single cars down the strip, faster than real time.</summary>
public static class TestDriver
{
    private const int NitroGear = 2;
    private const float HalfWindow = DragRaceLogic.OptimalLaunchWidthInRpm / 2f;

    /// <param name="skill">Null for the AI driver of all opponents.</param>
    /// <param name="burnout">The grip gained from a burnout before the start; null for a race without one.</param>
    /// <param name="driver">Replaces the AI driver of all opponents.</param>
    /// <returns>The time in seconds, or 0 if the car never arrives.</returns>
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

    /// <param name="late">For how many ticks the best moment for the next shift has passed.</param>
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

    /// <summary>A slipping clutch keeps the engine speed up, and the limiter pushes it down: in both cases it does not show whether to shift.</summary>
    private static bool IsTime(CommonCar car, float best, Skill skill, int late) => car.PhysCar.clutch == 0
        && (skill.IsOnLimiter ? late > 0 || car.Rpm >= car.EngineRevLimiter : car.Rpm >= best - HalfWindow - skill.ShiftRpm);

    private static void HoldRevs(CommonCar car, float rpm)
    {
        var pedal = (float)car.PhysCar.Engine.Accelerator.Value;
        car.Accelerate = car.Rpm < rpm ? Math.Min(1, pedal + 0.01f) : Math.Max(0, pedal - 0.02f);
    }
}
