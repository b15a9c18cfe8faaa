using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Tests;

public class RenderMeshTests
{
    [Fact]
    public void ADynamicMeshOnlyReusesABufferAfterAllOthers()
    {
        var mesh = new DynamicMesh("sparks", MeshTopology.Points);
        mesh.SetPersistentVertices([Vector3.One]);
        var first = mesh.Current;
        mesh.SetDynamicVertices([Vector3.Zero]);
        mesh.Swap();

        Assert.Equal("sparks1", mesh.Current.Name);
        Assert.Equal(Vector3.One, mesh.Current.Positions[0]);
        mesh.Swap();
        mesh.Swap();
        Assert.Same(first, mesh.Current);
        Assert.Equal(Vector3.Zero, first.Positions[0]);
    }

    [Fact]
    public void TheMotionBlurMeshConsistsOfClosedRings()
    {
        using var loop = new GameLoop();
        var mesh = MotionBlurRenderer.CreateCustomMesh("rings", 16);

        Assert.Equal((64, 366), (mesh.VertexCount, mesh.Indices.Length));
        Assert.Equal([3, 7, 4, 3, 4, 0], mesh.Indices[18..24].ToArray());
        Assert.Equal([60, 61, 63, 61, 62, 63], mesh.Indices[^6..].ToArray());
    }
}
