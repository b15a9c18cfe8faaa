using QVX.UI;

namespace QVX.Tests;

/// <summary>How the workshop's screens format and compare numbers.</summary>
public sealed class FigureTests
{
    [Theory]
    [InlineData(186.4f, 6.2f, 0, "186", "+ 7")] // the gain is the difference of the rounded values that the player sees
    [InlineData(186.1f, .2f, 0, "186", "")]
    [InlineData(1420, -20, 0, "1420", "- 20")]
    [InlineData(.2505f, .02f, 3, "0.250", "+ 0.020")]
    public void AGainIsTheDifferenceOfTheDisplayedFigures(float value, float gain, int decimals, string text, string gainText)
    {
        var model = new CarParameterModel(CarParameterModel.Stat.Power, "", 2000, decimals);
        model.SetValue(value, gain);
        Assert.Equal((text, gainText), (model.ValueAsText, model.AddValueAsText));
        Assert.True(model.ValueNormalized <= model.AddValueNormalized);
    }

    [Theory]
    [InlineData(.2f, 1)]
    [InlineData(12.5f, 10)]
    [InlineData(13, 15)]
    [InlineData(22.5f, 20)]
    [InlineData(3000, 1000)]
    public void AxesUseTheNearestRoundStep(float wanted, int step) => Assert.Equal(step, ChartScale.RoundToNearest(wanted));

    [Theory]
    [InlineData(243, 245)]
    [InlineData(245, 245)]
    public void AnAxisIncludesAllItsValues(float max, float end) => Assert.Equal(end, ChartScale.GenerateAxisMarkup(max, 7, "").End);

    [Theory]
    [InlineData(13.512f, 13.284f, ValueCompareType.LesserBetter, 1, "13.284 s")]
    [InlineData(48, 47, ValueCompareType.GreaterBetter, -1, "47.000 s")]
    [InlineData(48, 48, ValueCompareType.GreaterBetter, 0, "48.000 s")]
    [InlineData(-1, 47, ValueCompareType.GreaterBetter, 0, "47.000 s")]
    [InlineData(47, float.NaN, ValueCompareType.LesserBetter, 0, "--/--")]
    public void TestRunsAreOnlyComparedWhereBothHaveAValue(float before, float after, ValueCompareType better, int change, string text)
    {
        var item = new TestDriveStatItemModel("", "{0} s", before, after, "0.000", better);
        Assert.Equal((change, text), (item.Change, item.After));
    }
}
