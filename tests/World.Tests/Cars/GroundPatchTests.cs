using System.Numerics;
using FixMath;
using QVX.Race;
using Vantra;
using Vyro;

namespace QVX.Tests;

/// <summary>Shadows and tyre marks: flat patches, which must only be where their car is.</summary>
public sealed class GroundPatchTests : IDisposable
{
    private const float HalfTread = .15f;

    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Fact]
    public void AStraightMarkIsASinglePatchHoweverLongItIs()
    {
        var (marks, wheel) = (CreateMarks(), new WheelSkidMark());
        for (var x = 0f; x <= 400; x += .5f) marks.Mark(wheel, Edge(x, 2));

        var drawn = Drawn(marks);
        Assert.Single(drawn);
        Assert.Equal((0, 400, 2 - HalfTread, 2 + HalfTread), Area(drawn[0]));
    }

    [Fact]
    public void MarksCanBendAndEndAndTheOldestAreReplaced()
    {
        var (marks, wheel) = (CreateMarks(), new WheelSkidMark());
        marks.Mark(wheel, Edge(0, 0));
        marks.Mark(wheel, Edge(5, 0));
        marks.Mark(wheel, Edge(8, 3));
        Assert.Equal(2, Drawn(marks).Count);

        for (var i = 0; i < 20; i++)
        {
            marks.Mark(wheel, null);
            marks.Mark(wheel, Edge(100 + i * 10, 0));
            marks.Mark(wheel, Edge(105 + i * 10, 0));
        }
        Assert.Contains(Drawn(marks), patch => Area(patch).Item2 == 295);
        Assert.DoesNotContain(Drawn(marks), patch => Area(patch).Item2 < 100);
    }

    [Fact]
    public void MoreSlidingWheelsThanPatchesCauseNoProblem()
    {
        var marks = CreateMarks();
        WheelSkidMark[] wheels = [.. Enumerable.Range(0, 12).Select(_ => new WheelSkidMark())];
        for (var x = 0f; x < 10; x++)
            for (var i = 0; i < wheels.Length; i++) marks.Mark(wheels[i], Edge(x, i));

        // Removed wheels free their patches for others.
        foreach (var wheel in wheels[..8]) marks.Forget(wheel);
        for (var i = 8; i < 12; i++) marks.Mark(wheels[i], Edge(20, i));
        for (var i = 8; i < 12; i++) marks.Mark(wheels[i], Edge(30, i));
        Assert.Equal(4, Drawn(marks).Count(patch => Area(patch).Item2 == 30));
    }

    /// <summary>A jumping car loses its shadow, and there is none above a hole.</summary>
    [Theory]
    [InlineData(0, true, 1)]
    [InlineData(.5f, true, .5f)]
    [InlineData(2, true, 0)]
    [InlineData(0, false, 0)]
    public void AShadowFadesWithTheHeightOfItsObject(float height, bool hasRoad, float strength)
    {
        var caster = new SceneObject("caster");
        caster.Transform.Position = new(7, height, 3);
        var arrays = new PatchArrays(1);
        new ShadowPatch(0, arrays, 2, 4, new(0, 1), Vector2.One)
        {
            RootTransform = caster.Transform, CasterTransform = caster.Transform, RayTracer = new Road { Exists = hasRoad },
        }.Update();

        Assert.Equal(strength, (arrays.Colors[0] & 255) / 255f, .01f);
        if (strength > 0) Assert.Equal(0, caster.Transform.ToWorldPoint(arrays.Vertices[0]).Y, .0001f);
    }

    private static WheelSkidMarkRenderer CreateMarks() => WheelSkidMarkRenderer.Of(Scenes.Active, null, 0);

    private static PatchEdge Edge(float x, float z) => new(new(x, 0, z + HalfTread), new(x, 0, z - HalfTread), 1);

    /// <summary>Returns the visible patches: the first one of a mark has no length.</summary>
    private static List<Vector3[]> Drawn(WheelSkidMarkRenderer marks) =>
        [.. marks.Vertices.ToArray().Chunk(PatchMesh.VertexCount).Where(patch => patch[0] != patch[2])];

    private static (float, float, float, float) Area(Vector3[] patch) =>
        (patch.Min(c => c.X), patch.Max(c => c.X), patch.Min(c => c.Z), patch.Max(c => c.Z));

    private sealed class Road : IRayTracer
    {
        public required bool Exists { get; init; }

        public bool RayTrace(Fix64Vector3 p1, Fix64Vector3 p2, ref RayTraceInfo rti)
        {
            (rti.target, rti.normal) = ((Fix64Vector3)((Vector3)p1 with { Y = 0 }), Fix64Vector3.UnitY);
            return Exists;
        }
    }
}
