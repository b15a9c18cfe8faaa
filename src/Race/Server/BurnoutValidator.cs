using FixMath;
using Plugins.Vyro.Common.Models;

namespace QVX.Race;

/// <summary>Records a player's throttle during the burnout, and uses it to validate the grip that the client claims afterwards.</summary>
internal sealed class BurnoutValidator
{
    /// <summary>Some packets are lost. If none arrives for more ticks than this, the pedal counts as released.</summary>
    private const int MaxLostTicks = 50;

    private readonly long[] _throttle = new long[BurnoutReplay.Ticks];
    private int _recordedTicks;
    private bool _isValidated;

    /// <param name="tick">Counted from the start of the burnout.</param>
    public void RecordThrottle(Fix64 throttle, long tick)
    {
        if (_isValidated || tick < _recordedTicks || tick >= _throttle.Length) return;
        var last = _recordedTicks > 0 ? _throttle[_recordedTicks - 1] : 0;
        for (var missed = _recordedTicks; missed < Math.Min(tick, _recordedTicks + MaxLostTicks); missed++) _throttle[missed] = last;
        _throttle[tick] = throttle.RawValue;
        _recordedTicks = (int)tick + 1;
    }

    /// <summary>
    /// Returns how much of the claimed grip is valid. Only the first claim is simulated, because
    /// that takes the server some time; afterwards this returns null.
    /// </summary>
    /// <param name="car">A car that has not been launched yet.</param>
    public Fix64? ValidateGrip(CommonCar car, Fix64 claimed)
    {
        if (_isValidated) return null;
        _isValidated = true;
        return BurnoutReplay.LimitGrip(car, _throttle, claimed);
    }
}
