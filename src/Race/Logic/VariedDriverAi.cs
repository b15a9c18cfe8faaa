using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Utilities;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// The standard driver with random errors, so that an opponent who lost once can win the next time. The errors
/// of launch and shifts are drawn once from the seed. Only for races with one bot.
/// </summary>
public sealed class VariedDriverAi : DriverAi
{
    /// <summary>The longest delay of a shift in ticks. Half of it costs hardly any time.</summary>
    private const int MaxShiftDelay = 38, Gears = 12;

    private readonly StandardDriverAi _standard = new();
    private readonly int[] _delays;

    /// <summary>How far the launch revs are below the optimum, as a fraction.</summary>
    private readonly float _launchError;
    private long _shiftTick;

    public VariedDriverAi(ulong seed)
    {
        // Without the factor, neighbouring seeds would start with almost the same number.
        var rand = new Rand(seed * 0x9E3779B97F4A7C15, 0);
        // One factor for the whole race: independent errors would average out over the shifts.
        var errorFactor = rand.NextFloat();
        _launchError = .4f * errorFactor * (.6f + .4f * rand.NextFloat());
        _delays = [.. Enumerable.Range(0, Gears).Select(_ => (int)(MaxShiftDelay * errorFactor * (.6f + .4f * rand.NextFloat())))];
    }

    public override CarControl ProcessCarControlAI(CommonCar car, long tick)
    {
        var control = _standard.ProcessCarControlAI(car, tick);
        if (control != CarControl.GearUp) return control;
        if (_shiftTick == 0) _shiftTick = tick + _delays[Math.Clamp(car.PhysCar.gear, 0, Gears - 1)];
        if (tick < _shiftTick) return CarControl.Unknown;
        _shiftTick = 0;
        return CarControl.GearUp;
    }

    public override float ProcessStartAccelAI(CommonCar car, long tick)
    {
        var launch = GetPoints(car)[0] * (1 - _launchError);
        var accelerator = (float)car.PhysCar.Engine.Accelerator.Value;
        if (car.Rpm < launch) return Math.Min(1, accelerator + .01f);
        return car.Rpm > launch ? Math.Max(0, accelerator - .02f) : accelerator;
    }

    public override float ProcessBurnoutAccelAI(CommonCar car, long tick) => _standard.ProcessBurnoutAccelAI(car, tick);
    public override float ProcessBurnoutBonusAI(CommonCar car, long tick) => _standard.ProcessBurnoutBonusAI(car, tick);
}
