namespace Vantra;

/// <summary>Counts time in whole ticks of 100 ns, so that an hour of frames still gives exactly 50 steps a second.</summary>
internal sealed class FrameClock
{
    private const long StepTicks = TimeSpan.TicksPerSecond / 50;
    private const long LongestFrameTicks = TimeSpan.TicksPerSecond / 3;

    private long _now, _unscaledNow, _steps;

    public float Delta { get; private set; }
    public float SmoothDelta { get; private set; }
    public float UnscaledDelta { get; private set; }
    public float FormerUnscaledDelta { get; private set; }
    public double Now => (double)_now / TimeSpan.TicksPerSecond;
    public float SinceStep => (float)(_now - _steps * StepTicks) / TimeSpan.TicksPerSecond;
    public double UnscaledNow => (double)_unscaledNow / TimeSpan.TicksPerSecond;

    public float Scale
    {
        get;
        set => field = float.IsFinite(value) ? MathF.Max(value, 0) : throw new ArgumentOutOfRangeException(nameof(value));
    } = 1;

    public void Advance(double seconds)
    {
        var ticks = (long)Math.Round(Math.Max(seconds, 0) * TimeSpan.TicksPerSecond);
        _unscaledNow += ticks;
        FormerUnscaledDelta = UnscaledDelta;
        UnscaledDelta = (float)ticks / TimeSpan.TicksPerSecond;

        // Caps the game time of a long frame: a race that jumped ahead could not be driven.
        var gameTicks = Math.Min((long)Math.Round(ticks * (double)Scale), LongestFrameTicks);
        _now += gameTicks;
        Delta = (float)gameTicks / TimeSpan.TicksPerSecond;
        SmoothDelta = SmoothDelta == 0 ? Delta : Maths.Lerp(SmoothDelta, Delta, .2f);
    }

    /// <summary>Takes the next fixed step and returns true, if game time has reached it.</summary>
    public bool TakeStep()
    {
        // Also ends the loop when a step sets the time scale to 0, at which nothing steps.
        if (Scale == 0 || _steps * StepTicks + StepTicks > _now) return false;
        _steps++;
        return true;
    }
}
