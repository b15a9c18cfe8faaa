using FixMath;
using Plugins.Vyro.Common.Models;

namespace QVX.Race;

/// <summary>Hears a player's throttle while his tyres burn, and burns them again by it when he says what he has won.</summary>
internal sealed class BurnoutWitness
{
    /// <summary>Some of its packets are lost. Whoever is not heard for so many ticks has lifted his foot.</summary>
    private const int Lasts = 50;

    private readonly long[] _throttle = new long[BurnoutReplay.Ticks];
    private int _heard;
    private bool _hasSpoken;

    /// <param name="tick">Of the burnout.</param>
    public void Hear(Fix64 throttle, long tick)
    {
        if (_hasSpoken || tick < _heard || tick >= _throttle.Length) return;
        var last = _heard > 0 ? _throttle[_heard - 1] : 0;
        for (var missed = _heard; missed < Math.Min(tick, _heard + Lasts); missed++) _throttle[missed] = last;
        _throttle[tick] = throttle.RawValue;
        _heard = (int)tick + 1;
    }

    /// <summary>What counts of the grip that he claims. He is asked once: it takes the server some time.</summary>
    /// <param name="car">Not under way yet.</param>
    public Fix64? Judge(CommonCar car, Fix64 claimed)
    {
        if (_hasSpoken) return null;
        _hasSpoken = true;
        return BurnoutReplay.Limit(car, _throttle, claimed);
    }
}
