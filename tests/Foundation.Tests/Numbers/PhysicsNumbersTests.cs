using System.Globalization;
using System.Numerics;
using System.Reflection;
using FixMath;
using Vyro.Internal;

namespace Foundation.Tests;

public class PhysicsNumbersTests
{
    [Fact]
    public void A_constant_has_the_value_of_its_name()
    {
        PropertyInfo[] constants = typeof(FConst).GetProperties();
        Assert.Equal(51, constants.Length);
        foreach (PropertyInfo constant in constants.Where(constant => char.IsDigit(constant.Name[1])))
        {
            double value = double.Parse(constant.Name[1..].Replace('_', '.'), CultureInfo.InvariantCulture);
            Assert.Equal((constant.Name, (Fix64)value), (constant.Name, (Fix64)constant.GetValue(null)!));
        }
        Assert.Equal((Fix64)1.29, FConst.Rho);
        Assert.Equal(Fix64.One / (FConst.F27_8 * FConst.F27_8), FConst.DownForceMultiplier);
    }

    [Theory]
    [InlineData(70, 65, -1)]
    [InlineData(70, 10, 0)]
    [InlineData(-1, -3, 1)]
    [InlineData(-1, 3, 0)]
    public void Ten_turns_are_removed_from_both_wheel_angles_together(int a, int b, int turned)
    {
        Fix64 first = new(a), second = new(b), turns = new Fix64(20 * turned) * Fix64.Pi;
        MathExt.NormalizeAngles(ref first, ref second);
        Assert.Equal((new Fix64(a) + turns, new Fix64(b) + turns), (first, second));
    }

    [Fact]
    public void A_box_reaches_half_its_size_from_the_centre()
    {
        var box = new Fix64Bounds(new(Fix64.Zero, Fix64.One, FConst.F2), new(FConst.F2, FConst.F4, FConst.F6));
        Assert.Equal(new Fix64Vector3(-Fix64.One, -Fix64.One, -Fix64.One), box.Min);
        Assert.Equal(new Fix64Vector3(Fix64.One, FConst.F3, FConst.F5), box.Max);
        Assert.Equal(new Fix64Vector3(FConst.F2, FConst.F4, FConst.F6), box.Size);
    }

    [Theory]
    [InlineData(0, 0, 1, 0.3f)]
    [InlineData(1, 0, 0, 3)]
    [InlineData(0, 1, 0, 3)]
    [InlineData(0, 0, 1, 3)]
    public void A_frame_becomes_a_rotation(float x, float y, float z, float angle)
    {
        var expected = Quaternion.CreateFromAxisAngle(new Vector3(x, y, z), angle);
        Quaternion rotation = Quaternion.Normalize(MathExt.QuaternionFromMatrix(Matrix4x4.CreateFromQuaternion(expected)));
        Assert.Equal(1, MathF.Abs(Quaternion.Dot(expected, rotation)), 1e-5);
    }

    [Fact]
    public void Interpolated_states_are_truncated_to_whole_numbers()
    {
        Assert.Equal(5, MathExt.Lerp(0, 10, 0.5f));
        Assert.Equal(1, MathExt.Lerp(0, 3, 0.5f));
        Assert.Equal(Fix64.FromRaw(15), MathExt.Lerp(10, 20, FConst.F0_5));
    }
}
