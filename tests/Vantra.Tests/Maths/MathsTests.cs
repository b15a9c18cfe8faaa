using System.Numerics;

namespace Vantra.Tests;

public class MathsTests
{
    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < .001f, $"{expected} is not {actual}");

    [Theory]
    [InlineData(0, 90, 0, 1, 0, 0)] // a rotation about y turns forward to the right
    [InlineData(90, 0, 0, 0, -1, 0)] // about x, down
    [InlineData(0, 0, 90, 0, 0, 1)]
    public void CoordinatesAreLeftHanded(float x, float y, float z, float toX, float toY, float toZ) =>
        AssertNear(new(toX, toY, toZ), Vector3.Transform(Vector3.UnitZ, Rotation.Euler(x, y, z)));

    [Theory]
    [InlineData(10, 200, 350)]
    [InlineData(350, 5, 90)]
    [InlineData(90, 30, 0)]
    [InlineData(270, 120, 0)]
    public void EulerAnglesAreRestored(float x, float y, float z)
    {
        var rotation = Rotation.Euler(x, y, z);
        var back = Rotation.ToEuler(rotation);

        Assert.All([back.X, back.Y, back.Z], angle => Assert.InRange(angle, 0, 360));
        Assert.True(MathF.Abs(Quaternion.Dot(rotation, Rotation.Euler(back))) > .99999f, $"{back}");
    }

    [Fact]
    public void LookAtKeepsTheUpDirection()
    {
        var look = Rotation.Look(new(1, 1, 0));
        AssertNear(Vector3.Normalize(new(1, 1, 0)), Vector3.Transform(Vector3.UnitZ, look));
        AssertNear(Vector3.Normalize(new(-1, 1, 0)), Vector3.Transform(Vector3.UnitY, look));
        AssertNear(-Vector3.UnitZ, Vector3.Transform(Vector3.UnitZ, Rotation.FromTo(Vector3.UnitZ, -Vector3.UnitZ)));
    }

    [Fact]
    public void ChangingTheParentKeepsTheWorldPose()
    {
        var parent = new SceneObject { Transform = { LocalPosition = new(5, 0, 0), LocalEulerAngles = new(0, 90, 0), LocalScale = new(2) } };
        var child = new SceneObject { Transform = { LocalPosition = new(1, 2, 3), LocalEulerAngles = new(10, 20, 30) } };
        var (place, turn) = (child.Transform.Position, child.Transform.Rotation);

        child.Transform.SetParent(parent.Transform);

        AssertNear(place, child.Transform.Position);
        AssertNear(Vector3.One, child.Transform.LossyScale);
        Assert.True(MathF.Abs(Quaternion.Dot(turn, child.Transform.Rotation)) > .9999f);
        Assert.Throws<InvalidOperationException>(() => parent.Transform.SetParent(child.Transform));
    }

    public static TheoryData<Curve, float, float> Curves => new()
    {
        { new(), .25f, .25f },
        { new([]), 3, 0 },
        { new(), 1.2f, 1 },
        { new Curve().WithEnds(CurveEnds.Extrapolate), 1.2f, 1.2f },
        { new Curve().WithEnds(CurveEnds.Extrapolate), -.5f, -.5f },
        { Curve.EaseInOut(0, 0, 2, 4), 1, 2 },
        { Curve.EaseInOut(0, 0, 2, 4), .5f, .625f },
        { Curve.Linear((0, 0), (1, 10), (3, 0)), 2, 5 },
        { new(CurveKey.Step(0, 1), CurveKey.Step(1, 7)), .999f, 1 },
        { new(CurveKey.Step(0, 1), CurveKey.Step(1, 7)), 1, 7 },
    };

    [Theory, MemberData(nameof(Curves))]
    public void CurvesPassThroughTheirKeys(Curve curve, float time, float expected) => Assert.Equal(expected, curve.Evaluate(time), 4);

    [Fact]
    public void ColoursCanBeConvertedToHsvAndBytes()
    {
        foreach (var color in new[] { new Color(.2f, .5f, .9f), new(.9f, .1f, .1f, .5f), new(.4f, .4f, .4f) })
        {
            var (hue, saturation, value) = color.ToHsv();
            Assert.True(color == Color.FromHsv(hue, saturation, value, color.A), $"{color}");
        }
        Assert.Equal("#FF8000CC", Color.Parse("#FF8000CC").ToHex());
        Assert.False(Color.TryParse("#12345", out _));
    }

    [Fact]
    public void ARotatedBoxContainsItsCorners()
    {
        var box = Box.Between(new(-1, -2, -3), new(1, 2, 3)).Transform(Matrix4x4.CreateFromQuaternion(Rotation.Euler(0, 90, 0)));
        AssertNear(new(3, 2, 1), box.Extents);
    }

    [Fact]
    public void NoiseIsSmoothAndCoversItsRange()
    {
        float low = 1, high = 0, step = 0, last = Noise.Perlin(0, .37f);
        for (var i = 1; i < 20000; i++)
        {
            var value = Noise.Perlin(i * .01f, .37f + i * .003f);
            (low, high, step) = (MathF.Min(low, value), MathF.Max(high, value), MathF.Max(step, MathF.Abs(value - last)));
            last = value;
        }
        Assert.InRange(low, 0, .2f);
        Assert.InRange(high, .8f, 1);
        Assert.InRange(step, 0, .03f);
    }
}
