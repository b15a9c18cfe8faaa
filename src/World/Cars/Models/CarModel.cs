using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>A named place for an effect, a lamp or a wheel, in car space.</summary>
public readonly record struct Locator(string Name, Vector3 Position);

/// <summary>A lamp that shows as a line of light from far away, or as a point: on the right side of the car, and mirrored.</summary>
public readonly record struct LampLine(Finish Finish, float Radius, (Vector3 Place, Vector3 Facing)[] Points);

/// <summary>One exchangeable part in one variant, or the shell.</summary>
public sealed class PartModel
{
    private readonly ModelMesh[] _meshes = [new(), new(), new()];

    public ModelMesh this[Coat coat] => _meshes[(int)coat];
    public List<Locator> Locators { get; } = [];
    public List<LampLine> Lamps { get; } = [];
    public bool IsEmpty => _meshes.All(m => m.IsEmpty);
}

/// <summary>A whole car, wheels apart.</summary>
public sealed class CarModel
{
    private readonly PartModel[] _parts;

    internal CarModel(PartModel[] parts) => _parts = parts;

    public PartModel this[BodyPart part] => _parts[(int)part];

    /// <summary>Box around the body without its mirrors.</summary>
    public Vector3 Min { get; internal set; }
    public Vector3 Max { get; internal set; }

    /// <summary>Where smoke leaves the hood of a broken car.</summary>
    public Vector3 HoodFx { get; internal set; }
}
