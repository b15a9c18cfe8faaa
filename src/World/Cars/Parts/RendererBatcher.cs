using System.Numerics;
using Vantra;

namespace QVX.Customizer;

/// <summary>
/// On the body of a car in a race, where no part is changed any more: draws all parts that look alike as one. The parts
/// themselves go.
/// </summary>
public sealed class RendererBatcher : Component
{
    private const string BatchName = "CarPaintBatch";

    private static readonly string[] Shaders = ["Q2Z/Cars/CarPart", "Cars/CarPaint_PBR"];

    /// <summary>They move on their own, or go on and off.</summary>
    private static readonly string[] Apart = ["driver", "locator_wheel", "frontlights"];

    private Mesh? _combined;

    /// <summary>What one draw shows.</summary>
    private sealed record Group(Material Material, List<MeshRenderer> Parts);

    protected override void OnWake()
    {
        var groups = new List<Group>();
        Collect(Object, groups);
        groups.RemoveAll(static group => group.Parts.Count < 2);
        if (groups.Count == 0) return;

        var batch = new MeshRenderer { Mesh = _combined = Combine(groups), Materials = [.. groups.Select(static group => group.Material.Clone())] };
        Object.Add(new SceneObject(BatchName) { batch });
        MeshRenderer[] merged = [.. groups.SelectMany(static group => group.Parts)];
        Object.GetAbove<CarGeometry>()?.BodyComponents.Replace(merged, batch);
        foreach (var part in merged) part.Object.DestroyNow();
    }

    protected override void OnDestroy()
    {
        if (_combined.Exists()) _combined.DestroyNow();
    }

    private static void Collect(SceneObject place, List<Group> groups)
    {
        if (!place.ActiveSelf || Array.Exists(Apart, name => place.Name.Contains(name, StringComparison.Ordinal))) return;
        if (place.Get<MeshRenderer>() is { Mesh.SubMeshCount: 1, Material: { Shader: { } shader } material } part
            && place.Transform.Children.Count == 0 && Array.Exists(Shaders, name => shader.Name.StartsWith(name, StringComparison.Ordinal)))
        {
            var group = groups.Find(known => known.Material.LooksLike(material));
            if (group is null) groups.Add(group = new(material, []));
            group.Parts.Add(part);
        }
        foreach (var child in place.Transform.Children) Collect(child.Object, groups);
    }

    private Mesh Combine(List<Group> groups)
    {
        var count = groups.Sum(static group => group.Parts.Sum(static part => part.Mesh!.VertexCount));
        var (positions, normals, tangents, uvs) = (new Vector3[count], new Vector3[count], new Vector4[count], new Vector2[count]);
        var indices = new int[groups.Count][];
        var start = 0;
        for (var i = 0; i < groups.Count; i++)
        {
            var triangles = new List<int>();
            foreach (var part in groups[i].Parts)
            {
                var (mesh, place) = (part.Mesh!, part.Transform.LocalToWorld * Transform.WorldToLocal);
                for (var v = 0; v < mesh.VertexCount; v++)
                {
                    positions[start + v] = Vector3.Transform(mesh.Positions[v], place);
                    normals[start + v] = Vector3.TransformNormal(mesh.Normals[v], place);
                    var along = mesh.Tangents[v];
                    tangents[start + v] = new(Vector3.TransformNormal(along.AsVector3(), place), along.W);
                }
                mesh.Uv0.CopyTo(uvs.AsSpan(start));
                foreach (var index in mesh.GetIndices(0)) triangles.Add(start + index);
                start += mesh.VertexCount;
            }
            indices[i] = [.. triangles];
        }
        var combined = new Mesh("GeneratedMesh") { Positions = positions, Normals = normals, Tangents = tangents, Uv0 = uvs };
        combined.SetIndices(indices);
        combined.FitBounds();
        return combined;
    }
}
