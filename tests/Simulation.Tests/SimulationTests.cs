namespace QVX.Simulation;

public sealed class SimulationTests
{
    /// <summary>Seed 1 embeds the back end in the game, seed 16 makes it verify races, and seed 5 has a player with real screens, which is slower.</summary>
    private static readonly (int Seed, int Steps)[] FixedRuns = [(1, Worker.Steps), (16, Worker.Steps), (5, 100)];

    /// <summary>./chance runs new seeds until it is stopped.</summary>
    [Fact]
    public void FixedSeedsKeepEveryInvariantAndCoverEveryCall()
    {
        var results = FixedRuns.AsParallel().WithDegreeOfParallelism(FixedRuns.Length).Select(static run => RunResult.FromWorker(run.Seed, [.. Enumerable.Range(1, run.Steps)])).ToArray();
        Assert.All(results, static result => Assert.True(result.Failure is null, $"./chance {result.Seed} prints the whole log, which ends with\n{string.Join('\n', result.Log.TakeLast(20))}"));

        var coverage = new Coverage();
        foreach (var line in results.SelectMany(static result => result.Calls)) coverage.Add(line);
        Assert.Empty(coverage.FindMissing(Coverage.Calls)); // every call that a client can send is sent by some action
    }

    /// <summary>Failures can only be investigated if the same seed gives the same log.</summary>
    [Fact]
    public async Task TheSameSeedGivesTheSameLog()
    {
        var results = await Task.WhenAll(Task.Run(Start), Task.Run(Start));
        Assert.Equal(results[0].Log, results[1].Log);

        static RunResult Start() => RunResult.FromWorker(5, [.. Enumerable.Range(1, 40)]);
    }
}
