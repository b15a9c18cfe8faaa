using System.Numerics;
using System.Runtime.InteropServices;
using Vantra;

namespace QVX.Customizer;

/// <summary>
/// Draws parts that move independently in one draw call: the wheels of a car, or its driver. Each vertex holds the number of its part,
/// whose transform is sent to the shader before a camera draws. Removes the renderers of the parts, but not the parts.
/// </summary>
public sealed class MovingPartsBatcher : Component
{
    private const string PlacesKeyword = "MOVING_PARTS";

    /// <summary>Number of transforms that the shader supports.</summary>
    private const int MaxParts = 16;

    /// <summary>Metres by which parts may leave their initial bounds: wheels on their springs, a head that turns.</summary>
    private const float Reach = .4f;

    private static readonly PropertyId PlacesId = "_Places", SpinsId = "_Spins";

    private readonly Matrix4x4[] _places = new Matrix4x4[MaxParts];
    private readonly Vector3[] _tops = new Vector3[MaxParts];
    private readonly float[] _spins = new float[MaxParts];
    private MeshRenderer? _batch;
    private Transform[] _parts = [];

    /// <summary>Each must have a mesh with a single submesh.</summary>
    public required MeshRenderer[] Parts { get; init; }

    /// <summary>Shared by all parts.</summary>
    public required Material Material { get; init; }

    protected override void OnWake()
    {
        Log.Assert(Parts.Length <= MaxParts, $"{Name} has {Parts.Length} moving parts; the limit is {MaxParts}");
        _parts = Array.ConvertAll(Parts, static part => part.Transform);
        for (var i = 0; i < _parts.Length; i++) _tops[i] = Top(_parts[i]);
        Material.SetKeyword(PlacesKeyword, true);
        _batch = new MeshRenderer { Mesh = CombineMeshes(), Material = Material, LocalBounds = Surround() };
        _batch.WillRender += PublishPlaces;
        foreach (var part in Parts) part.DestroyNow();
        Object.Add(_batch);
    }

    /// <summary>Tells the shader how far each part turned within a frame, because a fast wheel shows no spokes.</summary>
    protected override void LateUpdate()
    {
        if (GameTime.Delta <= 0) return;
        for (var i = 0; i < _parts.Length; i++)
        {
            var top = Top(_parts[i]);
            _spins[i] = MathF.Max(1 - Vector3.Dot(top, _tops[i]), .8f * _spins[i]); // a whole turn would look like none
            _tops[i] = top;
        }
        _batch!.Values.Set(SpinsId, _spins);
    }

    protected override void OnDestroy() => _batch?.Mesh?.DestroyNow();

    private static Vector3 Top(Transform part) => Vector3.Transform(Vector3.UnitY, part.Rotation);

    private void PublishPlaces(Camera camera)
    {
        for (var i = 0; i < _parts.Length; i++) _places[i] = _parts[i].LocalToWorld;
        _batch!.Values.Set(PlacesId, MemoryMarshal.Cast<Matrix4x4, float>(_places));
    }

    private Box Surround()
    {
        var toOwn = Transform.WorldToLocal;
        return Parts.Select(part => part.Bounds.Transform(toOwn)).Aggregate(static (all, part) => all.Including(part)).Grow(Reach);
    }

    private Mesh CombineMeshes()
    {
        var count = Parts.Sum(static part => part.Mesh!.VertexCount);
        var (positions, normals, tangents) = (new Vector3[count], new Vector3[count], new Vector4[count]);
        var (uvs, numbers) = (new Vector2[count], new Vector2[count]);
        var triangles = new List<int>();
        var start = 0;
        for (var i = 0; i < Parts.Length; i++)
        {
            var mesh = Parts[i].Mesh!;
            mesh.Positions.CopyTo(positions.AsSpan(start));
            mesh.Normals.CopyTo(normals.AsSpan(start));
            mesh.Tangents.CopyTo(tangents.AsSpan(start));
            mesh.Uv0.CopyTo(uvs.AsSpan(start));
            numbers.AsSpan(start, mesh.VertexCount).Fill(new(i, 0));
            foreach (var index in mesh.GetIndices(0)) triangles.Add(start + index);
            start += mesh.VertexCount;
        }
        var combined = new Mesh("moving parts") { Positions = positions, Normals = normals, Tangents = tangents, Uv0 = uvs, Uv1 = numbers };
        combined.SetIndices([.. triangles]);
        return combined;
    }
}
