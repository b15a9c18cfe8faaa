using QVX;
using QVX.Render;
using Vantra;

namespace Bench;

/// <summary>
/// Estimates how long a frame takes on GPUs that are not installed here, from the number of shaded pixels, the instructions for each,
/// and the memory traffic. It is accurate to about 40 %: good enough to tell which of two variants is faster, and by how much.
/// </summary>
internal static class ChipBench
{
    /// <summary>The share of their advertised performance that GPUs reach in practice.</summary>
    private const double ComputingUsed = .6, MemoryUsed = .7;

    /// <summary>Computation and memory access overlap, but not perfectly: this share of the shorter one is added.</summary>
    private const double OverlapLoss = .3;

    private const int InterfaceSteps = 40;

    private static readonly string[] Worlds = ["Gallery/Hud/Race", RenderBench.Burnout, "World/Garage"];
    private static readonly Chip[] Chips = [new("current", 2, 50), new("ten years old", .4, 20), new("middle card", 9, 280)];

    /// <param name="TeraFlops">A multiply-add counts as two operations.</param>
    private sealed record Chip(string Name, double TeraFlops, double GigaBytes)
    {
        public double Milliseconds(Work work)
        {
            double computing = work.Steps / (TeraFlops * 1e9 / 2 * ComputingUsed), memory = work.Bytes / (GigaBytes * 1e6 * MemoryUsed);
            return Math.Max(computing, memory) + OverlapLoss * Math.Min(computing, memory);
        }
    }

    private readonly record struct Work(int Draws, long Triangles, long Pixels, double Steps, double Bytes)
    {
        public static Work operator +(Work a, Work b) =>
            new(a.Draws + b.Draws, a.Triangles + b.Triangles, a.Pixels + b.Pixels, a.Steps + b.Steps, a.Bytes + b.Bytes);
    }

    public static void Run(int[] size)
    {
        ShaderInstructions.EnableLogging();
        GameApp.Register();
        Console.WriteLine($"{"",-33}draws  triangles  Mpixels  steps     MB   {string.Join("   ", Chips.Select(chip => chip.Name))}, ms");
        foreach (var world in Worlds)
            foreach (var tier in Enum.GetValues<QualityLevel>())
                Estimate(world, tier, size);
    }

    private static void Estimate(string world, QualityLevel tier, int[] size)
    {
        using var host = new GameHost("bench", size[0], size[1], offscreen: true);
        Quality.Settings.QualityLevel = tier;
        RenderBench.Open(host, world);
        for (var i = 0; i < 5; i++) Step();
        var (draws, shown) = RenderBench.CountPixels(Step);
        var steps = ShaderInstructions.Read();
        if (steps.Count == 0) throw new NotSupportedException("Shader steps can only be counted with a Mesa driver.");

        var passes = draws.GroupBy(PassOf).Select(pass => (Name: pass.Key, Work: pass.Aggregate(default(Work), (sum, draw) => sum + WorkOf(draw, steps)))).ToList();
        passes.Add(("interface", new(0, 0, shown, shown * InterfaceSteps, shown * 8)));

        Write($"{world} {tier}", passes.Aggregate(default(Work), (sum, pass) => sum + pass.Work), chip => passes.Sum(pass => chip.Milliseconds(pass.Work)));
        foreach (var (name, work) in passes) Write("    " + name, work, chip => chip.Milliseconds(work));

        void Step() => host.Step(1 / 60.0);
    }

    private static void Write(string name, Work work, Func<Chip, double> time) => Console.WriteLine(
        $"{name,-32}{work.Draws,6} {work.Triangles,10} {work.Pixels / 1e6,8:0.00} {work.Steps / Math.Max(work.Pixels, 1),6:0} {work.Bytes / 1e6,6:0.0}   "
        + string.Join("   ", Chips.Select(chip => time(chip).ToString("0.0").PadLeft(chip.Name.Length))));

    private static string PassOf(DrawCost draw) => draw switch
    {
        { Shader: null } => "clears",
        { Target.Name: "PlanarReflectionRT" } => "mirrored picture",
        { Shader: "World/Smear" } => "smear",
        { Shader: "World/Road" or "World/Floor" } => "floor",
        { Shader: "World/Smoke" or "LaidOver" } => "smoke",
        { Shader: var shader } when shader.Contains("Cars/") => "cars",
        { Shader: var shader } when shader.StartsWith("World/") => "place",
        { Target: null } => "compose",
        _ => "bloom and blur",
    };

    private static Work WorkOf(DrawCost draw, Dictionary<int, (int Steps, int Reads)> programs)
    {
        var (steps, reads) = programs.GetValueOrDefault(draw.Program);
        var samples = draw.Target?.Samples ?? 1;
        var bytes = 4.0 * draw.Pixels * samples * (1 + Count(draw.Blends) + Count(draw.TestsDepth) + Count(draw.WritesDepth));
        // Neighbouring pixels find what one has read in the cache.
        foreach (var texture in draw.Textures) bytes += 4.0 * Math.Min((long)texture.Width * texture.Height, draw.Pixels * Math.Max(1, reads / draw.Textures.Length));
        return new(draw.Shader is null ? 0 : 1, draw.Triangles, draw.Pixels, draw.Pixels * GetQuadOverhead(draw) * steps, bytes);

        static int Count(bool does) => does ? 1 : 0;
    }

    /// <summary>GPUs shade blocks of four pixels. Most of a small triangle's block lies outside of it.</summary>
    private static double GetQuadOverhead(DrawCost draw) =>
        draw.Triangles == 0 || draw.Pixels == 0 ? 1 : Math.Min(4, 1 + 3.2 / Math.Sqrt((double)draw.Pixels / draw.Triangles));
}
