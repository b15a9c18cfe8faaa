/*
 * Casts vertical probes at the road, which lies at height 0, and checks the hit, its target and
 * the fields that are reset.
 */
using FixMath;
using Vyro;
using Vyro.Internal;

namespace Physics.Tests;

public class RoadTests
{
    // A probe straight down from one height to another.
    [Theory]
    [InlineData(2, -2, true)]
    [InlineData(0, -1, true)]
    [InlineData(1, 0, true)]
    [InlineData(3, 1, false)]
    [InlineData(-1, -2, false)]
    [InlineData(1, 1, false)]
    public void A_probe_finds_the_road_between_its_ends(int top, int bottom, bool hit)
    {
        // Material and user data start filled in, to show that a trace clears them whether it hits
        // or not.
        var road = new RayTraceInfo { material = new BurnoutMaterial(), userData = 5 };
        Fix64Vector3 from = new(Fix64.One, new Fix64(top), FConst.F3), to = new(Fix64.One, new Fix64(bottom), FConst.F3);
        // A probe that only touches height 0 with one end still hits.
        Assert.Equal(hit, new FastRayTracer().RayTrace(from, to, ref road));
        Assert.Equal(hit, road.HasHit);
        Assert.Equal((null, 0), (road.material, road.userData));
        if (hit)
            Assert.Equal(new Fix64Vector3(Fix64.One, Fix64.Zero, FConst.F3), road.target);
    }
}
