namespace QVX.Simulation;

public sealed class CityTests
{
    /// <summary>The first has the back end inside the game, the second drives its races again, and the last has screens, which take their time.</summary>
    private static readonly (int Seed, int Steps)[] Evenings = [(1, Worker.Steps), (4, Worker.Steps), (5, 100)];

    /// <summary>./chance plays new ones, as long as somebody lets it.</summary>
    [Fact]
    public void FixedEveningsKeepEveryPromiseAndLeaveNoCallOut()
    {
        var results = Evenings.AsParallel().WithDegreeOfParallelism(Evenings.Length).Select(static result => Told.Hear(result.Seed, [.. Enumerable.Range(1, result.Steps)])).ToArray();
        Assert.All(results, static result => Assert.True(result.Failure is null, $"./chance {result.Seed} tells all of it; it ends with\n{string.Join('\n', result.Log.TakeLast(20))}"));

        var calls = new Traffic();
        foreach (var line in results.SelectMany(static result => result.Coverage)) calls.Add(line);
        Assert.Empty(calls.FindMissing(Traffic.Calls)); // whatever a game may ask for, somebody does: see Deeds
    }

    /// <summary>Or nobody could look for what an evening has found.</summary>
    [Fact]
    public async Task AnEveningRepeatsToTheLastLine()
    {
        var results = await Task.WhenAll(Task.Run(Hear), Task.Run(Hear));
        Assert.Equal(results[0].Log, results[1].Log);

        static Told Hear() => Told.Hear(5, [.. Enumerable.Range(1, 40)]);
    }
}
