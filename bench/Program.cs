using Bench;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

// "Bench races 10 50 100" runs that many online races at once, "Bench render 1280x720" renders a race and the garage at that size,
// "Bench chips 1920x1080" estimates both on GPUs that are not installed here, "Bench film 640x360 low" lists the longest frames of a
// whole race, "Bench garage" goes through all cars, "Bench players-stored 1000" signs in that many players; everything else is passed
// to the benchmarks: "Bench --filter *Race*".
if (args is ["races", .. var counts])
{
    RaceCapacity.WarmUp();
    foreach (string count in counts) RaceCapacity.Measure(int.Parse(count));
    return 0;
}
if (args is ["players", .. var ports])
{
    RaceCapacity.Play(ports.Select(int.Parse));
    return 0;
}
if (args is ["players-stored", var stored])
{
    BackEndBench.Run(int.Parse(stored));
    return 0;
}
if (args is ["render", var size, .. var worlds])
{
    RenderBench.Run([.. size.Split('x').Select(int.Parse)], worlds);
    return 0;
}
if (args is ["chips", var pixels])
{
    ChipBench.Run([.. pixels.Split('x').Select(int.Parse)]);
    return 0;
}
if (args is ["film", var film, var tier])
{
    RaceFilmBench.Run([.. film.Split('x').Select(int.Parse)], Enum.Parse<QVX.QualityLevel>(tier, ignoreCase: true));
    return 0;
}
if (args is ["garage"])
{
    GarageBench.Run();
    return 0;
}
// Runs in this process, because the benchmark library's own builds do not know the project's folder layout.
BenchmarkSwitcher.FromAssembly(typeof(RaceBench).Assembly).Run(args, DefaultConfig.Instance
    .AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance))
    .WithArtifactsPath("artifacts/bench"));
return 0;
