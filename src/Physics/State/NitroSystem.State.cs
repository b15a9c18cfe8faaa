using FixMath;

namespace Vyro.Internal;

/// <summary>
/// The nitro's state as one number, which is part of the car's flag word: whether the car has
/// nitro, whether it is active, the uses left and the time of the current use.
/// </summary>
public sealed partial class NitroSystem
{
    private const int AttemptsShift = 2;
    private const int TimerShift = 14;
    private const int MaxAttempts = (1 << (TimerShift - AttemptsShift)) - 1;

    internal long PackState()
    {
        if (_torque <= Fix64.Zero)
            return 0;
        long attempts = Math.Clamp(Attempts, 0, MaxAttempts);
        return 1 | (IsActive ? 2L : 0) | (attempts << AttemptsShift) | (_timer.RawValue << TimerShift);
    }

    internal void UnpackState(long state)
    {
        // A state saved before the nitro was installed does not contain it.
        if ((state & 1) == 0)
            return;
        IsActive = (state & 2) != 0;
        Attempts = (int)(state >> AttemptsShift) & MaxAttempts;
        _timer = Fix64.FromRaw(state >> TimerShift);
        curve.SetTorqueOffset(IsActive ? _torque : Fix64.Zero);
    }
}
