using Plugins.Vyro.Common.Models;
using QVX.Cloud.Shared.Utilities;
using QVX.Net.Packets;

namespace QVX.Race;

/// <summary>
/// The standard driver on a better or worse day: who was beaten once can win the next time. Launch and shifts are drawn once,
/// from the seed. For races with one bot.
/// </summary>
public sealed class VariedDriverAi : DriverAi
{
    /// <summary>Ticks behind the best moment. Half of them cost hardly anything.</summary>
    private const int LatestShift = 38, Gears = 12;

    private readonly StandardDriverAi _standard = new();
    private readonly int[] _delays;

    /// <summary>Share of the best revs that the launch misses.</summary>
    private readonly float _launchMiss;
    private long _shiftTick;

    public VariedDriverAi(ulong seed)
    {
        // Neighbouring seeds would begin with almost the same number.
        var rand = new Rand(seed * 0x9E3779B97F4A7C15, 0);
        // Good and bad days lie apart: shifts that are drawn one by one would cancel each other out.
        var day = rand.NextFloat();
        _launchMiss = .4f * day * (.6f + .4f * rand.NextFloat());
        _delays = [.. Enumerable.Range(0, Gears).Select(_ => (int)(LatestShift * day * (.6f + .4f * rand.NextFloat())))];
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
        var launch = GetPoints(car)[0] * (1 - _launchMiss);
        var accelerator = (float)car.PhysCar.Engine.Accelerator.Value;
        if (car.Rpm < launch) return Math.Min(1, accelerator + .01f);
        return car.Rpm > launch ? Math.Max(0, accelerator - .02f) : accelerator;
    }

    public override float ProcessBurnoutAccelAI(CommonCar car, long tick) => _standard.ProcessBurnoutAccelAI(car, tick);
    public override float ProcessBurnoutBonusAI(CommonCar car, long tick) => _standard.ProcessBurnoutBonusAI(car, tick);
}
