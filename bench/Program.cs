using Bench;
using BenchmarkDotNet.Running;

// "Bench races 10 50 100" holds that many online races at once; everything else goes to the benchmarks: "Bench --filter *Race*".
if (args is ["races", .. var counts])
{
    foreach (string count in counts) RaceCapacity.Measure(int.Parse(count));
    return 0;
}
if (args is ["players", .. var ports])
{
    RaceCapacity.Play(ports.Select(int.Parse));
    return 0;
}
BenchmarkSwitcher.FromAssembly(typeof(RaceBench).Assembly).Run(args);
return 0;
