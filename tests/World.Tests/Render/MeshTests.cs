using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Tests;

public class RenderMeshTests
{
    [Fact]
    public void ADynamicMeshWritesABufferAgainOnlyAfterTheOthers()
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
    public void TheMotionBlurMeshIsMadeOfClosedRings()
    {
        using var loop = new GameLoop();
        var mesh = MotionBlurRenderer.CreateCustomMesh("rings", 16);

        Assert.Equal((64, 366), (mesh.VertexCount, mesh.Indices.Length));
        Assert.Equal([3, 7, 4, 3, 4, 0], mesh.Indices[18..24].ToArray());
        Assert.Equal([60, 61, 63, 61, 62, 63], mesh.Indices[^6..].ToArray());
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ACompactMeshComesBackAsItWas(bool withNormals)
    {
        var mesh = new Mesh
        {
            Positions = [Vector3.Zero, Vector3.UnitX, Vector3.UnitY],
            Uv0 = [Vector2.Zero, Vector2.UnitX, Vector2.UnitY],
            Normals = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY],
        };
        mesh.SetIndices([0, 2, 1]);

        var container = new MeshUtils.SerializableCompactMeshContainer(mesh, withNormals);
        Assert.Equal([2 << 16, 1], container.Triangles);

        var back = container.Mesh!;
        Assert.Equal(mesh.Positions, back.Positions);
        Assert.Equal(mesh.Indices, back.Indices);
        if (withNormals) Assert.Equal(1, back.Normals[2].Y, .0001f);
        else Assert.True(back.Normals.IsEmpty);
        Assert.Null(new MeshUtils.SerializableCompactMeshContainer(new Mesh(), withNormals).Mesh);
        Assert.Throws<ArgumentException>(() => new MeshUtils.SerializableCompactMeshContainer(new Mesh { Positions = new Vector3[70_000] }, withNormals));
    }
}
