namespace QVX.Evenings;

public sealed class CityTests
{
    /// <summary>The first has the back end inside the game, the second drives its races again, and the last has screens, which take their time.</summary>
    private static readonly (int Seed, int Steps)[] Evenings = [(1, Worker.Steps), (4, Worker.Steps), (5, 100)];

    /// <summary>./chance plays new ones, as long as somebody lets it.</summary>
    [Fact]
    public void FixedEveningsKeepEveryPromiseAndLeaveNoCallOut()
    {
        var evenings = Evenings.AsParallel().WithDegreeOfParallelism(Evenings.Length).Select(static evening => Told.Hear(evening.Seed, [.. Enumerable.Range(1, evening.Steps)])).ToArray();
        Assert.All(evenings, static evening => Assert.True(evening.Fault is null, $"./chance {evening.Seed} tells all of it; it ends with\n{string.Join('\n', evening.Diary.TakeLast(20))}"));

        var calls = new Traffic();
        foreach (var line in evenings.SelectMany(static evening => evening.Calls)) calls.Add(line);
        Assert.Empty(calls.FindMissing(Traffic.Calls)); // whatever a game may ask for, somebody does: see Deeds
    }

    /// <summary>Or nobody could look for what an evening has found.</summary>
    [Fact]
    public async Task AnEveningRepeatsToTheLastLine()
    {
        var evenings = await Task.WhenAll(Task.Run(Hear), Task.Run(Hear));
        Assert.Equal(evenings[0].Diary, evenings[1].Diary);

        static Told Hear() => Told.Hear(5, [.. Enumerable.Range(1, 40)]);
    }
}
