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
    public void ProbesCoverTheirStretchWithOverlap(float width, float[] places)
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

    private static SceneObject At(float x) => new("marker") { Transform = { LocalPosition = new Vector3(x, 1, 0) } };
}
