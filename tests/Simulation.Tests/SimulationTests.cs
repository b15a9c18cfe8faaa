namespace QVX.Simulation;

public sealed class SimulationTests
{
    /// <summary>
    /// Seed 1 embeds the back end in the game, seed 24 makes one in a cloud verify races, and seed 5 has a server and a player with real
    /// screens, which is slower.
    /// </summary>
    private static readonly (int Seed, int Steps)[] FixedRuns = [(1, Worker.Steps), (24, Worker.Steps), (5, 100)];

    /// <summary>Seeds with several players, none of whom has screens.</summary>
    private static readonly int[] FurtherSeeds = [2, 3, 4, 6, 7, 9, 13, 14, 19, 20, 21, 22, 23, 27, 29, 30];

    /// <summary>./chance runs new seeds until it is stopped.</summary>
    [Fact]
    public void FixedSeedsKeepEveryInvariantAndCoverEveryCall()
    {
        var coverage = new Coverage();
        Run(FixedRuns);
        // Any change to the game changes which calls a seed happens to send. Those that are still missing are mostly sent by the next few.
        foreach (var seeds in FurtherSeeds.Chunk(4))
            if (coverage.FindMissing(Coverage.Calls) is not []) Run([.. seeds.Select(static seed => (seed, Worker.Steps))]);
        Assert.Empty(coverage.FindMissing(Coverage.Calls)); // every call that a client can send is sent by some action

        void Run((int Seed, int Steps)[] runs)
        {
            var results = runs.AsParallel().WithDegreeOfParallelism(runs.Length).Select(static run => RunResult.FromWorker(run.Seed, [.. Enumerable.Range(1, run.Steps)])).ToArray();
            Assert.All(results, static result => Assert.True(result.Failure is null, $"./chance {result.Seed} prints the whole log, which ends with\n{string.Join('\n', result.Log.TakeLast(20))}"));
            foreach (var line in results.SelectMany(static result => result.Calls)) coverage.Add(line);
        }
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
