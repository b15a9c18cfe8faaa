using Vantra.Ui;

namespace QVX.UI;

/// <summary>Axes with numbers that are easily read.</summary>
internal static class ChartScale
{
    private static readonly int[] RoundNums = [1, 5, 10, 15, 20, 25, 35, 50, 75, 100, 150, 200, 500, 1000];

    /// <param name="max">What is to be shown: the last number lies there or a little above.</param>
    /// <param name="units">About how many steps.</param>
    /// <param name="factor">By which the numbers are written: .001 for thousands.</param>
    public static ChartAxis GenerateAxisMarkup(float max, int units, string unit, float factor = 1)
    {
        var step = RoundToNearest(max / units);
        return new(0, Math.Max(1, MathF.Ceiling(max / step)) * step * factor, step * factor, unit);
    }

    /// <summary>Exactly between two it is the smaller one.</summary>
    public static int RoundToNearest(float value) => RoundNums.MinBy(number => MathF.Abs(number - value));
}
