using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Vantra;

/// <summary>
/// Limits frames to the refresh rate of the display. The driver normally waits for it; where it does not (a virtual display, a
/// minimised window), the rest of the frame is spent asleep, so that an idle game does not load the processor.
/// </summary>
internal sealed unsafe class FramePacer(NativeWindow window)
{
    private int _interval;
    private long _last = Stopwatch.GetTimestamp();

    /// <param name="limit">Maximum number of frames per second; 0 for the refresh rate of the display.</param>
    /// <param name="isShown">Whether the last frame was drawn. Only then is a precise sleep, which costs some processor time, worth it.</param>
    /// <returns>Seconds since the last call.</returns>
    public double Next(int limit, bool isShown)
    {
        var refresh = RefreshRate();
        var interval = limit > 0 ? Math.Max((int)MathF.Round(refresh / limit), 1) : 1;
        if (interval != _interval) SDL_GL_SetSwapInterval(_interval = interval);

        var expected = interval / refresh;
        var passed = Stopwatch.GetElapsedTime(_last).TotalSeconds;
        if (passed < expected * .9)
        {
            var rest = (ulong)((expected - passed) * 1e9);
            if (isShown) SDL_DelayPrecise(rest);
            else SDL_DelayNS(rest);
        }

        var now = Stopwatch.GetTimestamp();
        var length = Stopwatch.GetElapsedTime(_last, now).TotalSeconds;
        _last = now;
        return length;
    }

    private float RefreshRate()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window.Handle));
        return mode != null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
    }
}
