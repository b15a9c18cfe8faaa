namespace QVX.Evenings;

public sealed class CityTests
{
    /// <summary>./chance plays new ones, as long as somebody lets it.</summary>
    [Fact]
    public void FixedEveningsKeepEveryPromise() => Parallel.ForEach(Enumerable.Range(1, 8), static seed =>
    {
        var (code, diary) = Play(seed);
        Assert.True(code == 0, $"./chance {seed} tells all of it; it ends with\n{string.Join('\n', diary.TakeLast(20))}");
    });

    /// <summary>Or nobody could look for what an evening has found.</summary>
    [Fact]
    public async Task AnEveningRepeatsToTheLastLine()
    {
        var evenings = await Task.WhenAll(Task.Run(static () => Play(7)), Task.Run(static () => Play(7)));
        Assert.Equal(evenings[0].Diary, evenings[1].Diary);
    }

    private static (int Code, List<string> Diary) Play(int seed)
    {
        var diary = new List<string>();
        return (Worker.Start(["play", $"{seed}"], diary.Add), diary);
    }
}
