/*
 * Checks the random generator, the wrapping of tile indices and the road bumps read from the
 * shared map, which must be smooth, bounded and repeating.
 */
using FixMath;
using Vyro.Internal;

namespace Physics.Tests;

public class BumpTests
{
    [Fact]
    public void The_random_generator_gives_its_published_numbers()
    {
        var random = new MTRandom();
        Assert.Equal(3499211612, random.Next());
        // Skips numbers 2 to 9999, so the next one is the 10000th.
        for (int i = 2; i < 10000; i++)
            random.Next();
        Assert.Equal(4123659995, random.Next());
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(127, 127)]
    [InlineData(128, 0)]
    [InlineData(-1, 126)]
    [InlineData(-127, 0)]
    [InlineData(-128, 127)]
    public void The_tile_repeats(int index, int cell) => Assert.Equal(cell, DispMap.WrapInt(index, 128));

    [Fact]
    public void Bumps_are_smooth_and_stay_between_their_limits()
    {
        double last = HeightAt(0), lowest = last, highest = last;
        // Covers 16 units in steps of 0.01, which is two tiles of 8, so a jump at a seam would
        // show up too.
        for (int i = 1; i <= 1600; i++)
        {
            double height = HeightAt(i * 0.01);
            Assert.InRange(height, -0.03, 0.03);
            Assert.InRange(height - last, -0.002, 0.002);
            (last, lowest, highest) = (height, Math.Min(lowest, height), Math.Max(highest, height));
        }
        // The lower limit rules out a flat surface.
        Assert.InRange(highest - lowest, 0.005, 0.06);
        Assert.Equal(HeightAt(3), HeightAt(11));

        static double HeightAt(double x) => (double)DispMap.Shared.GetValue(
            (Fix64)x, (Fix64)2.5, (Fix64)(-0.03), (Fix64)0.03, Fix64.Zero, Fix64.Zero, (Fix64)8, (Fix64)8);
    }
}
