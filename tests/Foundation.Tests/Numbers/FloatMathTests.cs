using System.Numerics;
using QVX.Cloud.Shared.Extensions;

namespace Foundation.Tests;

public class FloatMathTests
{
    [Theory]
    [InlineData(5, 1, 0)]
    [InlineData(0, -1, 5)]
    [InlineData(0, -13, -7)]
    public void Roulette_wraps_once(int value, int step, int expected) =>
        Assert.Equal(expected, MathfUtils.RouletteStep(value, step, 0, 5));

    [Theory]
    [InlineData(190, -170, 190)]
    [InlineData(-540, -180, 180)]
    [InlineData(-90, -90, 270)]
    [InlineData(720, 0, 0)]
    public void Full_turns_are_removed_from_angles(float angle, float half, float full) =>
        Assert.Equal((half, full), (MathfUtils.NormalizeAngle180(angle), MathfUtils.NormalizeAngle360(angle)));

    [Theory]
    [InlineData(1.2345f, 1234)]
    [InlineData(-0.0019f, -1)]
    [InlineData(1e9f, int.MaxValue)]
    [InlineData(float.NaN, 0)]
    public void Fractions_are_sent_as_thousandths(float value, int expected) =>
        Assert.Equal(expected, MathfUtils.ToServerValue(value));

    [Fact]
    public void Percentages_handle_empty_and_swapped_ranges()
    {
        Assert.Equal(0, MathfUtils.ToPercent(5f, 5f, 5f));
        Assert.Equal(0.5f, MathfUtils.ToPercentClamp01(15, 20, 10));
        Assert.Equal(0.5, MathfUtils.InverseLerp(-1, 1, 0));
        Assert.Equal(10, MathfUtils.Clamp(25, 10, -10));
    }

    [Theory]
    [InlineData(2, 2, 0, 2, 2, 0, true)]
    [InlineData(1, 1, 1, 1, 2, 0, false)]
    [InlineData(2, 2, 1, 1, 3, 3, false)]
    public void Segments_only_cross_between_their_ends(
        float endX, float endY, float startX, float startY, float otherX, float otherY, bool expected) =>
        Assert.Equal(expected, MathfUtils.SegmentsIntersect(
            Vector2.Zero, new(endX, endY), new(startX, startY), new(otherX, otherY)));
}
