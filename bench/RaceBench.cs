using BenchmarkDotNet.Attributes;
using QVX.Race;

namespace Bench;

/// <summary>Two bots over a quarter mile, without a window. Target: 100 ms.</summary>
[MemoryDiagnoser]
public class RaceBench
{
    private HeadlessRace _race = null!;

    [IterationSetup]
    public void Build() => _race = new HeadlessRace(402.336f, isBurnout: false, BenchCars.Build(), BenchCars.Build());

    [Benchmark]
    public ulong QuarterMile() => _race.Run().Hash;
}
