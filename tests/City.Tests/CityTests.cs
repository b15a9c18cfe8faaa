namespace QVX.Evenings;

public sealed class CityTests
{
    /// <summary>Enough for each call to come.</summary>
    private static readonly int[] Seeds = [1, 2, 4, 5, 6];

    /// <summary>./chance plays new ones, as long as somebody lets it.</summary>
    [Fact]
    public void FixedEveningsKeepEveryPromiseAndLeaveNoCallOut()
    {
        var evenings = Seeds.AsParallel().WithDegreeOfParallelism(Seeds.Length).Select(static seed => Told.Hear(seed)).ToArray();
        Assert.All(evenings, static evening => Assert.True(evening.Fault is null, $"./chance {evening.Seed} tells all of it; it ends with\n{string.Join('\n', evening.Diary.TakeLast(20))}"));

        var calls = new Traffic();
        foreach (var line in evenings.SelectMany(static evening => evening.Calls)) calls.Add(line);
        Assert.Empty(calls.FindMissing(Traffic.Calls)); // whatever a game may ask for, somebody does: see Deeds
    }

    /// <summary>Or nobody could look for what an evening has found.</summary>
    [Fact]
    public async Task AnEveningRepeatsToTheLastLine()
    {
        var evenings = await Task.WhenAll(Task.Run(static () => Told.Hear(7)), Task.Run(static () => Told.Hear(7)));
        Assert.Equal(evenings[0].Diary, evenings[1].Diary);
    }
}
