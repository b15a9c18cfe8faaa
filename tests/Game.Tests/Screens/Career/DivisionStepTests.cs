using QVX.SerializationData.Balance.Impl.Divisions;
using QVX.UI;

namespace QVX.Tests;

public sealed class DivisionStepTests
{
    private static readonly SubdivisionBalance[] Ladder =
    [
        Band("A", int.MinValue, 99), Band("B", 100, 199), Band("C", 200, 299), Band("E", 400, int.MaxValue), // D is missing
    ];

    /// <summary>Expected: the level, its points before and after, and the remaining change; ↑ marks a promotion.</summary>
    [Theory]
    [InlineData(40, 0, "A 40-40 0>0")]
    [InlineData(45, 5, "A 40-45 5>0")]
    [InlineData(125, 30, "A 95-99 30>26, ↑B 100-125 25>0")]
    [InlineData(100, 5, "A 95-99 5>1, ↑B 100-100 0>0")]
    [InlineData(109, 10, "A 99-99 10>10, ↑B 100-109 9>0")]
    [InlineData(210, 115, "A 95-99 115>111, ↑B 100-199 110>11, ↑C 200-210 10>0")]
    [InlineData(95, -10, "B 105-100 -10>-5, A 99-95 -4>0")]
    [InlineData(95, -5, "B 100-100 -5>-5, A 99-95 -4>0")]
    [InlineData(420, 130, "C 290-299 130>121, ↑E 420-420 0>0")]
    public void PointsAreCountedLevelByLevel(int score, int change, string expected)
    {
        var steps = DivisionsUpdateLevelStepModel.Build(score, change, speed: 8, points => Array.Find(Ladder, band => band.MinPoints <= points && points <= band.MaxPoints));
        Assert.Equal(expected, string.Join(", ", steps.Select(step =>
            $"{(step.IconStepModel.IsPromotion ? "↑" : "")}{step.NameStepModel.Subdivision.Name} {Write(step.ScoreStepModel)}")));
        Assert.Equal(steps.Sum(step => step.ScoreStepModel.ValueDistance) / 8f, steps.Sum(step => step.Duration));

        static string Write(SubdivisionUpdateScoreStepModel step) => $"{step.FromValue}-{step.ToValue} {step.FromValueChange}>{step.ToValueChange}";
    }

    private static SubdivisionBalance Band(string name, int min, int max) => new() { Name = name, MinPoints = min, MaxPoints = max };
}
