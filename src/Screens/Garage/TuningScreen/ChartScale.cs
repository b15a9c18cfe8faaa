using Vantra.Ui;

namespace QVX.UI;

/// <summary>Creates axes with round numbers.</summary>
internal static class ChartScale
{
    private static readonly int[] RoundNums = [1, 5, 10, 15, 20, 25, 35, 50, 75, 100, 150, 200, 500, 1000];

    /// <param name="max">The largest value to show; the last number on the axis equals it or lies a little above.</param>
    /// <param name="units">Approximate number of steps.</param>
    /// <param name="factor">Factor for the displayed numbers, such as .001 for thousands.</param>
    public static ChartAxis GenerateAxisMarkup(float max, int units, string unit, float factor = 1)
    {
        var step = RoundToNearest(max / units);
        return new(0, Math.Max(1, MathF.Ceiling(max / step)) * step * factor, step * factor, unit);
    }

    /// <summary>Returns the nearest round number; of two equally near ones the smaller.</summary>
    public static int RoundToNearest(float value) => RoundNums.MinBy(number => MathF.Abs(number - value));
}
