using System.Numerics;
using Vantra;

namespace QVX.Tools.Buildings;

/// <summary>A tool for designing walls: shows, from the pivot of a wall's model, how large a building takes it to be.</summary>
public sealed class ProceduralWall : Component
{
    private const float Thickness = .05f;

    /// <summary>Width, height and depth of the mesh.</summary>
    public Vector3 BoundsSize { get; private set; }

    [Authored] public float BoundsMultiply { get; set; } = 1;

    protected override void OnStart()
    {
        if (Get<MeshRenderer>()?.Mesh is not { } mesh) return;
        mesh.FitBounds();
        BoundsSize = mesh.Bounds.Size * BoundsMultiply;
        Log.Info($"{Name}: {mesh.Bounds}");
        AddRay("width", -Vector3.UnitX * BoundsSize.X, new(1, 0, 0));
        AddRay("height", Vector3.UnitY * BoundsSize.Y, new(0, 1, 0));
        AddRay("depth", -Vector3.UnitZ * BoundsSize.Z, new(0, 0, 1));
    }

    /// <summary>Adds a line that can be seen from both sides.</summary>
    private void AddRay(string name, Vector3 end, Color color)
    {
        var half = (end.Y == 0 ? Vector3.UnitY : Vector3.UnitX) * (Thickness / 2);
        var ray = new Mesh(name) { Positions = [-half, half, end + half, end - half], Normals = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY] };
        ray.SetIndices([0, 1, 2, 0, 2, 3, 2, 1, 0, 3, 2, 0]);
        ray.FitBounds();
        Object.Add(new SceneObject(name) { new MeshRenderer { Mesh = ray, Material = new("Plain") { Color = color } } });
    }
}
