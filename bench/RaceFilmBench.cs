using QVX;
using QVX.Race;
using QVX.Render;
using Vantra;

namespace Bench;

/// <summary>
/// The longest frames of a race that drives itself, for its first run on this machine and for a second one: what a player notices as
/// stutter once the loading screen has closed. Times are CPU times of the game's thread, including garbage collection. With a display,
/// the game runs in a window, which needs shaders that offscreen rendering does not. Set MESA_SHADER_CACHE_DISABLE=true to ignore
/// shaders cached by earlier runs.
/// </summary>
internal static class RaceFilmBench
{
    private const string Race = "Gallery/Film/Burnout";
    private const double Seconds = 36, LongestLoading = 60, HomeSeconds = 1;

    private readonly record struct Frame(double At, double Milliseconds, double Pause, long Allocated);

    public static void Run(int[] size, QualityLevel tier)
    {
        GameApp.Register();
        var isWindow = !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"));
        using var host = new GameHost("bench", size[0], size[1], offscreen: !isWindow);
        Quality.Settings.QualityLevel = tier;
        Scenes.Load("Gallery/Garage/Home");
        for (var time = 0.0; time < HomeSeconds; time += 1 / 60.0) host.Step(1 / 60.0);
        Show($"{tier}, first race", Drive(host));
        Show($"{tier}, second race", Drive(host));
    }

    private static List<Frame> Drive(GameHost host)
    {
        var before = DragRace.Current;
        SceneLoader.LoadRace(Race).Forget();
        for (var time = 0.0; DragRace.Current is not { IsVisible: true } race || race == before; time += 1 / 60.0)
        {
            if (time > LongestLoading) throw new TimeoutException("The race did not load in time.");
            host.Step(1 / 60.0);
        }
        var frames = new List<Frame>();
        for (var time = 0.0; time < Seconds; time += 1 / 60.0) frames.Add(Measure(host, time));
        return frames;
    }

    private static void Show(string name, List<Frame> frames)
    {
        var sorted = frames.OrderBy(frame => frame.Milliseconds).ToArray();
        Console.WriteLine($"{name}: median frame {sorted[sorted.Length / 2].Milliseconds:0.0} ms, 99th percentile {sorted[sorted.Length * 99 / 100].Milliseconds:0.0} ms, {frames.Sum(frame => frame.Pause):0} ms of garbage collection in total; longest frames:");
        foreach (var frame in sorted.TakeLast(12).OrderBy(frame => frame.At))
            Console.WriteLine($"{frame.At,7:0.00} s {frame.Milliseconds,7:0.0} ms, {frame.Pause:0.0} of them garbage collection; {frame.Allocated / 1024,6} kB allocated");
    }

    private static Frame Measure(GameHost host, double time)
    {
        var (begun, pause, made) = (RenderBench.ThreadTime(), GC.GetTotalPauseDuration(), GC.GetAllocatedBytesForCurrentThread());
        host.Step(1 / 60.0);
        Graphics.Finish();
        var paused = (GC.GetTotalPauseDuration() - pause).TotalMilliseconds;
        return new(time, RenderBench.ThreadTime() - begun + paused, paused, GC.GetAllocatedBytesForCurrentThread() - made);
    }
}
