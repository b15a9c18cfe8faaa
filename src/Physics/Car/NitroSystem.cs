using FixMath;

namespace Vyro.Internal;

/// <summary>Adds torque to the engine's whole curve for a limited time, a limited number of times.</summary>
public sealed partial class NitroSystem(TorqueRpmCurve curve)
{
    private Fix64 _torque;
    private Fix64 _duration;
    private Fix64 _timer;

    /// <summary>It burns.</summary>
    public bool IsActive { get; set; }

    /// <summary>Uses left, the one in progress included.</summary>
    public int Attempts { get; set; }

    /// <summary>The car has a nitro that can still give something.</summary>
    public bool Exists => _torque > Fix64.Zero && Attempts > 0;

    /// <summary>None is burning and one is left.</summary>
    public bool IsEnabled => _timer == Fix64.Zero && Attempts > 0;

    public float Duration => (float)_duration;

    /// <summary>How much of the current use is over, from 0 to 1.</summary>
    public float Process => _duration <= Fix64.Zero ? 0 : (float)(_timer / _duration);

    /// <summary>Fills the bottle. A use in progress goes on.</summary>
    public void Set(float torque, float duration, int attempts)
    {
        _torque = (Fix64)torque;
        _duration = (Fix64)duration;
        _timer = Fix64.Zero;
        Attempts = attempts;
    }

    /// <summary>False while one burns and when none is left, so that no client can help itself to more.</summary>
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

    /// <summary>Once a step.</summary>
    public void Update(Fix64 dt)
    {
        if (!IsActive)
            return;
        _timer += dt;
        if (_timer >= _duration)
            Deactivate();
    }
}
