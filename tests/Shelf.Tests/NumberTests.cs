using System.Numerics;
using QVX.Cloud.Shared.Extensions;

namespace QVX.Tests;

public sealed class NumberTests
{
    [Theory]
    [InlineData(0, -1, -90)]
    [InlineData(-1, 0, 180)]
    [InlineData(0, 0, 0)]
    public void Angle_to_the_x_axis(float x, float y, float expected) =>
        Assert.Equal(expected, MathfVector2.AngleX(new(x, y)), 1e-4f);

    [Theory]
    [InlineData(-5, 0)]
    [InlineData(4, 4)]
    [InlineData(15, 10)]
    public void The_nearest_point_stays_on_the_segment(float x, float expected) => Assert.Equal(
        new Vector3(expected, 0, 0),
        MathUtil.ProjectPointOntoLine(Vector3.Zero, new(10, 0, 0), new(x, 3, 0)));

    [Fact]
    public void Four_equations_are_solved()
    {
        var solver = new LinearEquationSolver();
        solver.SetEquation(0, 1, 1, 0, 0, 3);
        solver.SetEquation(1, 1, -1, 0, 0, -1);
        solver.SetEquation(2, 0, 0, 2, 1, 10);
        solver.SetEquation(3, 0, 1, 0, 1, 6);
        Assert.Equal(0, Vector4.Distance(new(1, 2, 3, 4), solver.Solve()), 1e-5f);
    }
}
