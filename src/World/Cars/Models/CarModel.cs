using System.Numerics;

namespace QVX.Presentation.Models;

/// <summary>A named place for an effect, a lamp or a wheel, in car space.</summary>
public readonly record struct Locator(string Name, Vector3 Position);

/// <summary>A lamp that glows as a line or as a point from far away. Defined for the right side of the car, and mirrored.</summary>
public readonly record struct LampLine(Finish Finish, float Radius, (Vector3 Place, Vector3 Facing)[] Points);

/// <summary>One exchangeable part in one variant, or the shell.</summary>
public sealed class PartModel
{
    private readonly ModelMesh[] _meshes = [new(), new(), new()];

    public ModelMesh this[MaterialSlot coat] => _meshes[(int)coat];
    public List<Locator> Locators { get; } = [];
    public List<LampLine> Lamps { get; } = [];
    public bool IsEmpty => _meshes.All(m => m.IsEmpty);

    /// <summary>Removes vertices that make no visible difference, and adds the inner side of panels, which is visible through the windows.</summary>
    internal PartModel PrepareForRendering(BodyPart part, Detail detail)
    {
        for (var i = 0; i < _meshes.Length; i++) _meshes[i] = MeshSimplifier.Simplify(_meshes[i], detail);
        if (part is BodyPart.Shell or BodyPart.Doors or BodyPart.Top or BodyPart.Trunk) this[MaterialSlot.Trim].AddBackFaces(IsSeenFromInside);
        return this;

        static bool IsSeenFromInside(ModelVertex vertex) => (Finish)vertex.Finish switch
        {
            Finish.Underbody => true,
            >= Finish.Second and <= Finish.Vinyl => vertex.Position.Y > .7f,
            _ => false,
        };
    }
}

/// <summary>A whole car without its wheels.</summary>
public sealed class CarModel
{
    private readonly PartModel[] _parts;

    internal CarModel(PartModel[] parts) => _parts = parts;

    public PartModel this[BodyPart part] => _parts[(int)part];

    /// <summary>Prepares all parts; see <see cref="PartModel.PrepareForRendering"/>.</summary>
    internal CarModel PrepareForRendering(Detail detail)
    {
        Parallel.For(0, _parts.Length, part => _parts[part].PrepareForRendering((BodyPart)part, detail));
        return this;
    }

    /// <summary>Box around the body without its mirrors.</summary>
    public Vector3 Min { get; internal set; }
    public Vector3 Max { get; internal set; }

    /// <summary>Where smoke leaves the hood of a broken car.</summary>
    public Vector3 HoodFx { get; internal set; }
}
