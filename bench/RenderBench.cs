using System.Diagnostics;
using QVX;
using QVX.Render;
using Vantra;

namespace Bench;

/// <summary>
/// What a frame of each world costs at each tier: draws, triangles, the processor's work without a device, and, where
/// the device is a software renderer, the frames a second that all cores together would give. Times are the
/// processor's, so that other programs on the machine do not count.
/// </summary>
internal static class RenderBench
{
    private const int Frames = 20;

    private static readonly string[] Worlds = ["World/Garage", "World/Strip", "Show/Launch"];

    public static void Run()
    {
        GameApp.Register();
        Console.WriteLine("world         tier      draws  triangles  own work   frame   mirror    a second");
        foreach (var world in Worlds)
            foreach (var tier in Enum.GetValues<QualityLevel>())
                Measure(world, tier);
    }

    private static void Measure(string world, QualityLevel tier)
    {
        using var host = new GameHost("bench", 1280, 720, offscreen: true);
        Quality.Settings.QualityLevel = tier;
        Scenes.Load(world);
        for (var i = 0; i < 3; i++) host.Step(1 / 60.0);

        var (draws, triangles) = (0, 0L);
        using (host.Loop.Register(FrameStage.EndOfFrame, -100, () => (draws, triangles) = Graphics.Drawn)) host.Step(1 / 60.0);
        var frame = Time(() => host.Step(1 / 60.0));

        // The mirrored scene by what a frame saves when mirrors show nothing.
        foreach (var floor in Scenes.FindAll<PlanarReflection>()) floor.ReflectLayers = 0;
        var mirror = tier > QualityLevel.Low ? Math.Max(frame - Time(() => host.Step(1 / 60.0)), 0) : 0;

        Graphics.Attach(null);
        var own = Time(() => host.Loop.Step(1 / 60.0));

        var rate = Environment.ProcessorCount / frame;
        Console.WriteLine($"{world,-13} {tier,-8} {draws,6} {triangles,10} {own * 1000,7:0.00} ms {frame * 1000,5:0} ms {mirror * 1000,4:0} ms {rate,10:0.0}");
    }

    /// <summary>Processor seconds of one call, over all threads.</summary>
    private static double Time(Action frame)
    {
        var process = Process.GetCurrentProcess();
        var before = process.TotalProcessorTime;
        for (var i = 0; i < Frames; i++) frame();
        process.Refresh();
        return (process.TotalProcessorTime - before).TotalSeconds / Frames;
    }
}
