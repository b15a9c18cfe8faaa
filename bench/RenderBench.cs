using QVX;
using QVX.Render;
using Vantra;

namespace Bench;

/// <summary>
/// The cost of a frame at each quality level: passes, draw calls, triangles and shaded pixels, the game's own work without a graphics
/// device, and the frame rate if the device is a software renderer. Times are CPU times, the best of several rounds, so that other
/// programs on the machine have little effect.
/// </summary>
internal static class RenderBench
{
    private const int Rounds = 8, Frames = 5;

    private static readonly string[] Worlds = ["Gallery/Hud/Race", "World/Garage", "World/Strip", "Show/Launch", Burnout];

    /// <summary>A whole race. It is measured at the moment when the smoke of both cars fills the picture.</summary>
    public const string Burnout = "Gallery/Film/Burnout";

    private const double SmokeSeconds = 9;

    /// <param name="worlds">Empty for the default selection.</param>
    public static void Run(int[] size, string[] worlds)
    {
        GameApp.Register();
        Console.WriteLine("world                tier    passes  draws  triangles  Mpixels   own work  game thread  all threads      fps");
        foreach (var world in worlds is [] ? Worlds : worlds)
            foreach (var tier in Enum.GetValues<QualityLevel>())
                Measure(world, tier, size[0], size[1]);
    }

    private static void Measure(string world, QualityLevel tier, int width, int height)
    {
        using var host = new GameHost("bench", width, height, offscreen: true);
        Quality.Settings.QualityLevel = tier;
        Open(host, world);
        for (var i = 0; i < 5; i++) Step();

        var (passes, draws, triangles) = (0, 0, 0L);
        using (host.Loop.Register(FrameStage.EndOfFrame, -100, () => (passes, draws, triangles) = Graphics.Drawn)) Step();
        var (costs, shown) = CountPixels(Step);
        var pixels = (costs.Where(draw => draw.Shader is not null).Sum(draw => draw.Pixels) + shown) / 1e6;
        var (thread, all) = Time(Step);

        Graphics.Attach(null);
        var own = Time(() => host.Loop.Step(1 / 60.0)).Thread;

        // The game's thread processes vertices, all cores process pixels.
        var rate = 1000 / Math.Max(thread, all / Environment.ProcessorCount);
        Console.WriteLine($"{world,-20} {tier,-8} {passes,5} {draws,6} {triangles,10} {pixels,8:0.00} {own,7:0.00} ms {thread,9:0.0} ms {all,9:0.0} ms {rate,9:0}");

        void Step()
        {
            host.Step(1 / 60.0);
            Graphics.Finish();
        }
    }

    public static void Open(GameHost host, string world)
    {
        Scenes.Load(world);
        if (world != Burnout) return;
        for (var time = 0.0; time < SmokeSeconds; time += 1 / 60.0) host.Step(1 / 60.0, draws: false);
    }

    /// <summary>Returns each draw call of a frame, and the pixels of the interface, which is drawn by another library.</summary>
    public static (DrawCost[] Draws, long Interface) CountPixels(Action frame)
    {
        var all = Graphics.CountSamples(frame);
        DrawCost[] draws = [.. Graphics.CountDraws(frame)];
        return (draws, all - draws.Where(draw => draw.Shader is not null).Sum(draw => draw.Pixels * (draw.Target?.Samples ?? 1)));
    }

    /// <summary>Returns the CPU time of one frame in milliseconds: of this thread, and of all threads.</summary>
    public static (double Thread, double All) Time(Action frame)
    {
        var best = (Thread: double.MaxValue, All: double.MaxValue);
        for (var round = 0; round < Rounds; round++)
        {
            var (thread, all) = (ThreadTime(), Environment.CpuUsage.TotalTime);
            for (var i = 0; i < Frames; i++) frame();
            best.Thread = Math.Min(best.Thread, (ThreadTime() - thread) / Frames);
            best.All = Math.Min(best.All, (Environment.CpuUsage.TotalTime - all).TotalMilliseconds / Frames);
        }
        return best;
    }

    /// <summary>Returns 0 on systems other than Linux, where only the total of all threads is available.</summary>
    public static double ThreadTime() =>
        OperatingSystem.IsLinux() ? long.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0]) / 1e6 : 0;
}
