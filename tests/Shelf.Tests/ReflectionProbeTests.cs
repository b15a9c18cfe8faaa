using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Tests;

public sealed class ReflectionProbeTests : IDisposable
{
    private readonly GameLoop _loop = new();

    public void Dispose() => _loop.Dispose();

    [Theory]
    [InlineData(20, new[] { 105f, 110, 115 })]
    [InlineData(4, new[] { 102f })] // narrower than one probe
    public void ProbesCoverTheirRangeWithOverlap(float width, float[] places)
    {
        SceneObject begin = At(100), end = At(100 + width), source = At(0);
        source.Add(new ReflectionProbe { Size = new(10, 4, 8), Intensity = .5f });
        var rows = new ReflectionProbeSource { SourceProbe = source.Get<ReflectionProbe>()!, Ranges = [new(begin.Transform, end.Transform)] };
        Scenes.Active.Add(new SceneObject("track") { rows });

        rows.Assign();
        rows.Assign();

        Assert.Equal(places, rows.Probes.Select(probe => probe.Transform.Position.X));
        Assert.All(rows.Probes, probe => Assert.Equal((new(10, 4, 8), .5f, 1), (probe.Size, probe.Intensity, probe.Importance)));
    }

    [Fact]
    public void MarkersAreCreatedAndRemovedWithTheirRanges()
    {
        var source = At(0);
        source.Add(new ReflectionProbe());
        var rows = new ReflectionProbeSource { SourceProbe = source.Get<ReflectionProbe>()!, Ranges = [new(null, null)] };
        var track = new SceneObject("track") { rows };
        rows.ProcessNewRangeAdded();
        rows.Ranges[0].End!.Position = new(30, 9, 9);
        rows.Ranges = [.. rows.Ranges, rows.Ranges[0] with { MinOverlap = 3 }]; // a copy, as editors make it
        rows.ProcessNewRangeAdded();
        Assert.Equal((30f, "Range1_begin"), (rows.Ranges[1].Begin!.Position.X, rows.Ranges[1].Begin!.Name));
        rows.AlignTransformToProbe(rows.Ranges[0].End);
        Assert.Equal(new Vector3(30, 1, 0), rows.Ranges[0].End!.Position);

        rows.Ranges[0].Begin!.Position = new(50, 1, 0);
        rows.SortRanges();
        rows.NormalizeRangesNames();
        Assert.Equal(["Range0_begin", "Range1_begin"], rows.Ranges.Select(range => range.Begin!.Name));
        rows.Ranges = rows.Ranges[..1];
        rows.ProcessRemovedRanges();
        Assert.Equal(["Range0"], track.Transform.Children.Select(child => child.Name));
    }

    private static SceneObject At(float x) => new("marker") { Transform = { LocalPosition = new Vector3(x, 1, 0) } };
}
