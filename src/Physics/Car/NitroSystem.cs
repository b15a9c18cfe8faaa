using FixMath;

namespace Vyro.Internal;

/// <summary>Adds torque to the engine's whole curve for a limited time, a limited number of times.</summary>
public sealed partial class NitroSystem(TorqueRpmCurve curve)
{
    private Fix64 _torque;
    private Fix64 _duration;
    private Fix64 _timer;

    /// <summary>Whether nitro is being used.</summary>
    public bool IsActive { get; set; }

    /// <summary>Number of uses left, including the current one.</summary>
    public int Attempts { get; set; }

    /// <summary>Whether the car has nitro with uses left.</summary>
    public bool Exists => _torque > Fix64.Zero && Attempts > 0;

    /// <summary>Whether a use can start: none is running and at least one is left.</summary>
    public bool IsEnabled => _timer == Fix64.Zero && Attempts > 0;

    public float Duration => (float)_duration;

    /// <summary>Progress of the current use from 0 to 1.</summary>
    public float Process => _duration <= Fix64.Zero ? 0 : (float)(_timer / _duration);

    /// <summary>Sets and refills the nitro. A use in progress continues, but its time starts again.</summary>
    public void Set(float torque, float duration, int attempts)
    {
        _torque = (Fix64)torque;
        _duration = (Fix64)duration;
        _timer = Fix64.Zero;
        Attempts = attempts;
    }

    /// <summary>Starts a use. Returns false if one is running or none is left, so that a modified client cannot use more.</summary>
    public bool Activate()
    {
        if (IsActive || !Exists)
            return false;
        IsActive = true;
        curve.SetTorqueOffset(_torque);
        return true;
    }

    public void Deactivate()
    {
        Attempts--;
        _timer = Fix64.Zero;
        IsActive = false;
        curve.SetTorqueOffset(Fix64.Zero);
    }

    /// <summary>Advances the current use. Called once per step.</summary>
    public void Update(Fix64 dt)
    {
        if (!IsActive)
            return;
        _timer += dt;
        if (_timer >= _duration)
            Deactivate();
    }
}
