using System.Numerics;

namespace Vantra;

/// <summary>Draws a mesh at its object's place, with one material for each sub-mesh.</summary>
public class MeshRenderer : Component
{
    private Material[] _materials = [];
    private bool _ownsMaterials;
    private PropertySet? _values;

    [Authored(Optional = true)] public Mesh? Mesh { get; set; }

    /// <summary>Shared with other renderers. The last one is also used for sub-meshes beyond the list.</summary>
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

    /// <summary>Copies that belong to this renderer alone, created at the first call.</summary>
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

    /// <summary>If set, the mesh is drawn once for each instance.</summary>
    [Authored(Optional = true)] public InstanceBuffer? Instances { get; set; }

    /// <summary>Index of its baked lightmap; -1 for none.</summary>
    [Authored] public int LightmapIndex { get; set; } = -1;

    /// <summary>Replaces the mesh's bounds. Necessary where instances or a shader extend beyond them.</summary>
    [Authored] public Box? LocalBounds { get; set; }

    /// <summary>Bounds for content that does not lie in its object's space.</summary>
    internal Box? WorldBounds { get; set; }

    public Box Bounds => WorldBounds ?? (LocalBounds ?? Mesh?.Bounds ?? default).Transform(Transform.LocalToWorld);

    /// <summary>Raised before a camera draws the renderer. A handler may draw with another camera.</summary>
    public event Action<Camera>? WillRender;

    internal bool AsksBeforeRendering => WillRender is not null;

    /// <returns>Whether one of its values changes slowly; see <see cref="PropertySet.SetSlowlyChanging"/>.</returns>
    internal bool AddTo(ref PictureHash hash)
    {
        hash.AddNumbers(Transform.LocalToWorld);
        hash.Add(Object.Layer);
        hash.Add(Mesh);
        Mesh?.AddTo(ref hash);
        foreach (var material in _materials) hash.Add(material.Version);
        Instances?.AddTo(ref hash);
        return _values?.AddTo(ref hash) == true;
    }

    internal void AnnounceRendering(Camera camera) => Handlers.Raise(WillRender, camera);

    protected internal override void OnEnable() => Graphics.World.Renderers.Add(this);
    protected internal override void OnDisable() => Graphics.World.Renderers.Remove(this);
}
