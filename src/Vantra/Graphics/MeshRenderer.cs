using System.Numerics;

namespace Vantra;

/// <summary>Shows a mesh at its object's place, with one material for each sub-mesh.</summary>
public class MeshRenderer : Component
{
    private Material[] _materials = [];
    private bool _ownsMaterials;
    private PropertySet? _values;

    [Authored(Optional = true)] public Mesh? Mesh { get; set; }

    /// <summary>Shared with all who use them. The last one serves the sub-meshes beyond the list.</summary>
    [Authored(Optional = true)]
    public Material[] Materials
    {
        get => _materials;
        set
        {
            _materials = value;
            _ownsMaterials = false;
        }
    }

    /// <summary>The first of <see cref="Materials"/>; for meshes in one piece.</summary>
    public Material? Material
    {
        get => _materials.Length > 0 ? _materials[0] : null;
        set => Materials = value is null ? [] : [value];
    }

    /// <summary>Copies for this renderer alone, made at the first call.</summary>
    public Material[] OwnMaterials
    {
        get
        {
            if (_ownsMaterials) return _materials;
            _materials = Array.ConvertAll(_materials, material => material.Clone());
            _ownsMaterials = true;
            return _materials;
        }
    }

    /// <summary>Values for this renderer only; they win over the material's.</summary>
    public PropertySet Values => _values ??= new();

    internal PropertySet? ValuesIfAny => _values;

    /// <summary>Draws the mesh once for each of them.</summary>
    [Authored(Optional = true)] public InstanceBuffer? Instances { get; set; }

    /// <summary>Which baked picture of light belongs to it; -1 is none.</summary>
    [Authored] public int LightmapIndex { get; set; } = -1;

    /// <summary>Replaces the mesh's bounds, as it must where instances or a shader spread it out.</summary>
    [Authored] public Box? LocalBounds { get; set; }

    /// <summary>For what does not lie in its object's space.</summary>
    internal Box? WorldBounds { get; set; }

    public Box Bounds => WorldBounds ?? (LocalBounds ?? Mesh?.Bounds ?? default).Transform(Transform.LocalToWorld);

    /// <summary>A camera is about to draw this; another camera may be drawn inside the call.</summary>
    public event Action<Camera>? WillRender;

    internal bool AsksBeforeRendering => WillRender is not null;

    /// <returns>Whether it moves quietly.</returns>
    internal bool AddTo(ref Look look)
    {
        look.AddNumbers(Transform.LocalToWorld);
        look.Add(Object.Layer);
        look.Add(Mesh);
        Mesh?.AddTo(ref look);
        foreach (var material in _materials) look.Add(material.Version);
        Instances?.AddTo(ref look);
        return _values?.AddTo(ref look) == true;
    }

    internal void AnnounceRendering(Camera camera) => Handlers.Raise(WillRender, camera);

    protected internal override void OnEnable() => Graphics.World.Renderers.Add(this);
    protected internal override void OnDisable() => Graphics.World.Renderers.Remove(this);
}
