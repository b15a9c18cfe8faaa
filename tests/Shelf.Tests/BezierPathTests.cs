using System.Numerics;
using Q2Z.Animations;
using QVX.UI;

namespace QVX.Tests;

public sealed class BezierPathTests
{
    [Fact]
    public void TimeIsDistributedEvenlyOverAPathsLength()
    {
        var path = new BezierPath(new(0), new(1, 0, 0), new(2, 0, 0), new(3, 0, 0));
        path.AddSegment(new(12, 0, 0));
        Assert.Equal(3, path.Lerp01(.25f).X, .3f);
        Assert.Equal((0, 12), (path.Lerp01(-1).X, path.Lerp01(2).X));

        path[3] += Vector3.UnitY; // moving an anchor moves its control points
        Assert.Equal((1, 1), (path[2].Y, path[4].Y));
        path[4] = path[3] + Vector3.UnitX; // moving a control point rotates its counterpart
        Assert.Equal(path[3] - Vector3.UnitX * 1, path[2], (a, b) => (a - b).Length() < .001f);
        path.RemoveAnchor(3);
        path.RemoveAnchor(0); // the last segment cannot be removed
        Assert.Equal(1, path.SegmentsCount);

        var point = new BezierPath(Vector3.One, Vector3.One, Vector3.One, Vector3.One);
        Assert.Equal(Vector3.One, point.Lerp01(.5f));
    }
}
