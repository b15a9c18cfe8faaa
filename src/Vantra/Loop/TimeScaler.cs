using Vantra;

namespace QVX.Tutorial;

/// <summary>The only way for lessons, dialogues and races to change the speed of game time. The latest request wins.</summary>
public static class TimeScaler
{
    private sealed class Requests
    {
        public int Newest;
        public float Scale = 1;
        public bool IsHeld;
    }

    private static Requests State => GameLoop.Current.Part<Requests>();
    private static FrameClock Clock => GameLoop.Current.Clock;

    public static void Set(float scale)
    {
        State.Newest++;
        Apply(MathF.Max(scale, 0));
    }

    /// <param name="fade">Unscaled seconds until game time has stopped.</param>
    public static Task Pause(float fade) => FadeTo(0, fade);

    /// <param name="wakeup">Unscaled seconds until the game runs at its usual speed.</param>
    public static Task Resume(float wakeup) => FadeTo(1, wakeup);

    /// <summary>Whether game time is held: the player answers a question or returns to the controls. Input does not drive the car yet.</summary>
    public static bool IsHeld => State.IsHeld;

    /// <summary>Stops game time until <see cref="Release"/>. A speed that is requested meanwhile takes effect then.</summary>
    public static void Hold() => (State.IsHeld, Clock.Scale) = (true, 0);

    /// <summary>Ends <see cref="Hold"/>; does nothing without one.</summary>
    public static void Release()
    {
        if (!State.IsHeld) return;
        State.IsHeld = false;
        Clock.Scale = State.Scale;
    }

    private static async Task FadeTo(float target, float seconds)
    {
        var (state, request, end) = (State, ++State.Newest, GameTime.UnscaledNow + seconds);
        while (GameTime.UnscaledNow < end)
        {
            Apply(Maths.Lerp(target, state.Scale, (float)((end - GameTime.UnscaledNow) / seconds)));
            await Frame.Next();
            if (state.Newest != request) return;
        }
        Apply(target);
    }

    private static void Apply(float scale)
    {
        State.Scale = scale;
        if (!State.IsHeld) Clock.Scale = scale;
    }
}
