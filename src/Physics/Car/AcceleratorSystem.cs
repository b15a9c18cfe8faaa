using FixMath;

namespace Vyro.Internal;

/// <summary>Converts the pedal position into the engine's throttle, with an idle governor and fuel cuts.</summary>
public sealed partial class AcceleratorSystem
{
    /// <summary>Duration of one fuel cut.</summary>
    private static readonly Fix64 DefaultFuelTimer = (Fix64)0.1f;

    private Fix64 _pedalInput;
    private Fix64 _idle;
    private Fix64 _fuelTimer;
    private Fix64 _fuelFlow = Fix64.One;

    /// <summary>The current throttle, which follows the pedal at a limited rate.</summary>
    public Fix64 Value { get; set; }

    /// <summary>The pedal position in the current step.</summary>
    public Fix64 PedalInput { get; set; }

    public long RawPedalInput => PedalInput.RawValue;

    /// <summary>Share of its torque that the engine gives.</summary>
    public Fix64 EngineMultiplier => ((Fix64.One - _idle) * Value + _idle) * _fuelFlow;

    /// <summary>Sets the pedal position from the next step on.</summary>
    public void Input(float pedalInput) => _pedalInput = (Fix64)pedalInput;

    public void InputRawValue(long rawPedalInput) => _pedalInput = Fix64.FromRaw(rawPedalInput);

    public void PreUpdate() => PedalInput = _pedalInput;

    /// <summary>Updates throttle and fuel flow. Called in every sub-step.</summary>
    /// <param name="dt">Length of the sub-step.</param>
    /// <param name="deceleration">Share of the fuel that traction control takes away.</param>
    /// <param name="resetFuelTimer">Starts a fuel cut.</param>
    public void Update(Fix64 dt, Fix64 deceleration, bool resetFuelTimer)
    {
        if (resetFuelTimer)
            _fuelTimer = DefaultFuelTimer;
        if (_fuelTimer > Fix64.Zero)
            deceleration = _fuelTimer / FConst.F0_1;
        _fuelTimer = Fix64.Max(_fuelTimer - dt, Fix64.Zero);

        _fuelFlow = Fix64.One - Fix64.Clamp(deceleration, Fix64.Zero, Fix64.One);
        Fix64 target = PedalInput * _fuelFlow;
        Fix64 change = FConst.F5 * dt;
        Value = Value < target ? Fix64.Min(Value + change, target) : Fix64.Max(Value - change, target);
    }

    /// <summary>Opens the throttle when the engine falls below twice its idle speed. Called once per step.</summary>
    public void UpdateIdle(Fix64 rpm, Fix64 minEngineRpm)
    {
        _idle = FConst.F0_01;
        Fix64 limit = minEngineRpm * FConst.F2;
        if (rpm >= limit)
            return;

        Fix64 lack = (limit - rpm) / limit;
        _idle += lack * FConst.F0_25;
        if (rpm < minEngineRpm)
            _idle += lack * FConst.F0_5;
        _idle = Fix64.Min(_idle, FConst.F0_5);
    }
}
