namespace Vantra;

/// <summary>The time of the frame that runs on this thread, in seconds.</summary>
public static class GameTime
{
    /// <summary>Length of a fixed step in game time.</summary>
    public const float FixedStep = .02f;

    /// <summary>Game time that this frame adds: scaled, and 1/3 s at most.</summary>
    public static float Delta => Clock.Delta;

    /// <summary>The same, smoothed, for steady rotation.</summary>
    public static float SmoothDelta => Clock.SmoothDelta;

    /// <summary>Real length of this frame, however long it was.</summary>
    public static float UnscaledDelta => Clock.UnscaledDelta;

    /// <summary>
    /// Returns the time by which an animation advances in this frame. A single long frame is a hitch, in which the animation
    /// hardly moves, so that the player still sees it. If the previous frame was long as well, the animation advances by up to
    /// <paramref name="longFrame"/>, or a screen would take half a minute to open on a slow machine.
    /// </summary>
    public static float AnimationStep(bool ignoresScale, float longFrame, float stepOfHitch)
    {
        var step = ignoresScale ? UnscaledDelta : Delta;
        if (UnscaledDelta < longFrame) return step;
        return Clock.FormerUnscaledDelta < longFrame ? stepOfHitch : MathF.Min(step, longFrame);
    }

    /// <summary>Game time since the start. It always agrees with the number of fixed steps.</summary>
    public static double Now => Clock.Now;

    /// <summary>Game time since the last fixed step: how far this frame lies between two of them.</summary>
    public static float SinceFixedStep => Clock.SinceStep;

    /// <summary>Time since the start without scale and limit.</summary>
    public static double UnscaledNow => Clock.UnscaledNow;

    /// <summary>How fast game time runs; 0 stops it. <see cref="QVX.Tutorial.TimeScaler"/> alone changes it.</summary>
    public static float Scale => Clock.Scale;

    /// <summary>
    /// Real time, which also advances between frames. Frames that a test steps by hand do not change it: code that tests must
    /// reach uses <see cref="UnscaledNow"/>.
    /// </summary>
    public static double RealNow => (double)Time.GetTimestamp() / Time.TimestampFrequency;

    private static FrameClock Clock => GameLoop.Current.Clock;
    private static TimeProvider Time => GameLoop.Current.Time;
}
