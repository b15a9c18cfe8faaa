using QVX;
using QVX.Render;
using Vantra;

namespace Bench;

/// <summary>
/// The longest frames of a whole race that drives itself: what a player feels as a stutter. Times are the processor's on the
/// game's thread, pauses of the garbage collector included. With MESA_SHADER_CACHE_DISABLE=true shaders are built anew, as in
/// the first race on a machine.
/// </summary>
internal static class RaceFilmBench
{
    private const double Seconds = 36;

    private readonly record struct Frame(double At, double Milliseconds, double Pause, long Allocated);

    public static void Run(int[] size, QualityLevel tier)
    {
        GameApp.Register();
        using var host = new GameHost("bench", size[0], size[1], offscreen: true);
        Quality.Settings.QualityLevel = tier;
        Scenes.Load("Gallery/Film/Burnout");
        var frames = new List<Frame>();
        for (var time = 0.0; time < Seconds; time += 1 / 60.0) frames.Add(Measure(host, time));

        var sorted = frames.OrderBy(frame => frame.Milliseconds).ToArray();
        Console.WriteLine($"{tier}: half of the frames take {sorted[sorted.Length / 2].Milliseconds:0.0} ms, 99 of 100 less than {sorted[sorted.Length * 99 / 100].Milliseconds:0.0} ms; the longest:");
        foreach (var frame in sorted.TakeLast(24).OrderBy(frame => frame.At))
            Console.WriteLine($"{frame.At,7:0.00} s {frame.Milliseconds,7:0.0} ms, {frame.Pause:0.0} of them collecting garbage; {frame.Allocated / 1024,6} kB made");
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
