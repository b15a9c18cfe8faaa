using FixMath;

namespace Vyro.Internal;

/// <summary>
/// Simulates the boost pressure, which follows engine speed and load, and its visible and audible effects:
/// the blow-off valve and exhaust backfires. Only the pressure affects the car.
/// </summary>
public sealed partial class TurboSystem
{
    // After a blow-off, the exhaust backfires a second time, but no more.
    private const int MaxSeqShots = 0;

    // Share of the pressure at the last backfire that must be lost before the next one.
    private static readonly Fix64[] _differenceCoefArray = [FConst.F0_3];

    private Fix64 _maxTurboPressure;
    private Fix64 _pressure;
    private Fix64 _prevAccel;

    private Fix64 _blowOff;
    private Fix64 _prevBlowOff;
    private Fix64 _lastBlowOff;
    private int _shotsMadeCount;

    public bool IsActive { get; set; }

    /// <summary>Whether the exhaust backfired in the last step.</summary>
    public bool IsExhaustShooting { get; private set; }

    /// <summary>Number of backfires so far, for code that runs less often than the steps.</summary>
    public int Backfires { get; private set; }

    public Fix64 EngineBoostMultiplier => GetEngineBoostMultiplier(_pressure);

    public void Set(CarDesc.Engine data)
    {
        _maxTurboPressure = (Fix64)data.turboPressure;
        IsActive = data.turboCharged;
    }

    /// <param name="pressure">The boost pressure.</param>
    /// <param name="blowOff">The pressure released by the blow-off valve in the last step.</param>
    public void Get(out float pressure, out float blowOff) => (pressure, blowOff) = ((float)_pressure, (float)_blowOff);

    /// <summary>Returns the pressure that the turbo approaches.</summary>
    public Fix64 GetGasPressure(Fix64 rpm, Fix64 load) =>
        _maxTurboPressure * (rpm / new Fix64(4000) * load * FConst.F0_7);

    public Fix64 GetGasPressureRestricted(Fix64 rpm, Fix64 load) =>
        Fix64.Min(GetGasPressure(rpm, load), _maxTurboPressure);

    public Fix64 GetEngineBoostMultiplier(Fix64 turboPressure) =>
        _maxTurboPressure > Fix64.Zero ? Fix64.One + turboPressure * FConst.F0_5 : Fix64.One;

    /// <summary>Updates pressure and effects. Called once per step.</summary>
    public void Update(Fix64 dt, Fix64 accel, Fix64 rpm, Fix64 load)
    {
        if (!IsActive)
            return;

        Fix64 gas = GetGasPressure(rpm, load);
        _prevBlowOff = _blowOff;
        _blowOff = Fix64.Zero;
        IsExhaustShooting = false;

        bool closing = accel < _prevAccel, closed = accel < FConst.F0_2;
        if (closing || closed)
            _blowOff = _pressure;
        if (closed)
            _pressure += (-FConst.F0_05 - _pressure) * dt * FConst.F3;
        if (closing && _blowOff > _prevBlowOff)
        {
            IsExhaustShooting = true;
            _shotsMadeCount = 0;
            _lastBlowOff = _pressure;
        }

        if (_shotsMadeCount <= MaxSeqShots &&
            _lastBlowOff - _pressure > _lastBlowOff * _differenceCoefArray[_shotsMadeCount])
        {
            _lastBlowOff = _pressure;
            IsExhaustShooting = true;
            _shotsMadeCount++;
        }

        if (IsExhaustShooting)
            Backfires++;

        _prevAccel = accel;
        _pressure += (gas - _pressure) * dt * FConst.F2;
        _pressure = Fix64.Max(Fix64.Zero, Fix64.Min(_pressure, _maxTurboPressure));
    }
}
