using Vantra;

namespace QVX.Tutorial;

/// <summary>The one way in which tutorial, dialogues and slow motion change how fast the game runs. The newest request counts.</summary>
public static class TimeScaler
{
    private sealed class Requests
    {
        public int Newest;
    }

    private static Requests State => GameLoop.Current.Part<Requests>();

    public static void Set(float scale)
    {
        State.Newest++;
        GameTime.Scale = MathF.Max(scale, 0);
    }

    /// <param name="fade">Unscaled seconds until the game stands still.</param>
    public static Task Pause(float fade) => FadeTo(0, fade);

    /// <param name="wakeup">Unscaled seconds until the game runs at its usual speed.</param>
    public static Task Resume(float wakeup) => FadeTo(1, wakeup);

    private static async Task FadeTo(float target, float seconds)
    {
        var (state, request, end) = (State, ++State.Newest, GameTime.UnscaledNow + seconds);
        while (GameTime.UnscaledNow < end)
        {
            GameTime.Scale = Maths.Lerp(target, GameTime.Scale, (float)((end - GameTime.UnscaledNow) / seconds));
            await Frame.Next();
            if (state.Newest != request) return;
        }
        GameTime.Scale = target;
    }
}
