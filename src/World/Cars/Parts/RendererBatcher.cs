using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Customizer;

/// <summary>
/// Merges all parts of a car's body that look alike into one draw call, and removes the originals. For races only, in which parts no
/// longer change. While motion blur is active, windows are drawn a second time to exclude them from it.
/// </summary>
public sealed class RendererBatcher : Component
{
    private const string BatchName = "CarPaintBatch", AlphaWriteName = "CarWindowAlphaWrite";

    private static readonly string[] Shaders = ["Q2Z/Cars/CarPart", "Cars/CarPaint_PBR"];

    private static readonly PropertyId MainTextureProperty = "_MainTex", ColorProperty = "_Color";
    private static readonly PropertyId FresnelFactorProperty = "_FresnelFactor", ReflectionFactorProperty = "_ReflectionFactor";
    private static readonly PropertyId ReflectionBlurProperty = "_ReflectionBlur", EmissionFactorProperty = "_EmissionFactor", CullProperty = "_Cull";

    /// <summary>Names of parts that stay separate, because they move or are switched on and off.</summary>
    private static readonly string[] SeparateParts = ["driver", "locator_wheel", "frontlights"];

    private readonly List<Mesh> _combined = [];
    private MeshRenderer? _carWindowAlphaRenderer;

    /// <summary>Parts that are drawn in one call.</summary>
    private sealed record Group(Material Material, int Hash, List<MeshRenderer> Parts);

    protected override void OnWake()
    {
        MeshRenderer[] parts = [.. FindMeshFilters(Object)];
        if (Quality.Level >= QualityLevel.High) CreateCarWindowAlphaWrite(parts);

        var groups = new List<Group>();
        foreach (var part in parts.Where(CanMerge))
        {
            var hash = GetHash(part.Material!);
            var group = groups.Find(known => known.Hash == hash && known.Material.LooksLike(part.Material!));
            if (group is null) groups.Add(group = new(part.Material!, hash, []));
            group.Parts.Add(part);
        }
        groups.RemoveAll(static group => group.Parts.Count < 2);
        if (groups.Count == 0) return;

        var batch = CreateMeshRenderer(BatchName, groups);
        MeshRenderer[] merged = [.. groups.SelectMany(static group => group.Parts)];
        Object.GetAbove<CarGeometry>()?.BodyComponents.Replace(merged, batch);
        foreach (var part in merged) part.Object.DestroyNow();
    }

    protected override void LateUpdate()
    {
        if (_carWindowAlphaRenderer is { } windows) windows.Enabled = PostProcessor.IsMotionBlurActive;
    }

    protected override void OnDestroy()
    {
        foreach (var mesh in _combined) mesh.DestroyNow();
    }

    private static IEnumerable<MeshRenderer> FindMeshFilters(SceneObject place)
    {
        if (!place.ActiveSelf || Array.Exists(SeparateParts, name => place.Name.Contains(name, StringComparison.Ordinal))) return [];
        var below = place.Transform.Children.SelectMany(static child => FindMeshFilters(child.Object));
        return place.Get<MeshRenderer>() is { Mesh.SubMeshCount: 1, Material.Shader: not null } part ? below.Prepend(part) : below;
    }

    /// <summary>Returns a hash that distinguishes most materials; only those with equal hashes are compared completely.</summary>
    private static int GetHash(Material material)
    {
        var values = material.Values;
        return HashCode.Combine(material.Shader!.Name, values.GetTexture(MainTextureProperty)?.Name, values.GetColor(ColorProperty),
            values.GetFloat(FresnelFactorProperty), values.GetFloat(ReflectionFactorProperty), values.GetFloat(ReflectionBlurProperty),
            values.GetFloat(EmissionFactorProperty), values.GetInt(CullProperty));
    }

    private static bool CanMerge(MeshRenderer part) =>
        part.Transform.Children.Count == 0 && Array.Exists(Shaders, name => part.Material!.Shader!.Name.StartsWith(name, StringComparison.Ordinal));

    private static bool IsWindow(MeshRenderer part) =>
        part.Material!.Shader!.Name.StartsWith("Cars/CarGlass_PBR", StringComparison.Ordinal) && part.Material.Name.Contains("window", StringComparison.OrdinalIgnoreCase);

    private void CreateCarWindowAlphaWrite(MeshRenderer[] parts)
    {
        List<MeshRenderer> windows = [.. parts.Where(IsWindow)];
        if (windows.Count == 0) return;
        _carWindowAlphaRenderer = CreateMeshRenderer(AlphaWriteName, [new(new("Q2Z/Cars/CarWindowAlphaWrite") { Name = AlphaWriteName }, 0, windows)]);
        _carWindowAlphaRenderer.Enabled = false;
    }

    private MeshRenderer CreateMeshRenderer(string name, List<Group> groups)
    {
        var mesh = CombineChildMeshes(groups);
        _combined.Add(mesh);
        var renderer = new MeshRenderer { Mesh = mesh, Materials = [.. groups.Select(static group => group.Material.Clone())] };
        Object.Add(new SceneObject(name) { renderer });
        return renderer;
    }

    private Mesh CombineChildMeshes(List<Group> groups)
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
