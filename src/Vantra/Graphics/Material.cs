namespace Vantra;

/// <summary>
/// A shader with values and keywords. A material without a shader can be used, but draws nothing. <c>_Color</c> is its colour,
/// <c>_MainTex</c> its main texture.
/// </summary>
public sealed class Material : EngineObject
{
    private static readonly PropertyId ColorId = "_Color", MainTextureId = "_MainTex";
    private static readonly PropertyId SourceAlphaId = "_SrcAlphaBlend", TargetAlphaId = "_DstAlphaBlend", CullId = "_Cull";

    private KeywordSet _keywords;

    public Material(string shader) : this(Shader.Find(shader)) => Name = shader;

    public Material(Shader? shader) => Shader = shader;

    public Shader? Shader { get; set; }
    public PropertySet Values { get; } = new();

    /// <summary>Added to the shader's queue; higher ones draw later.</summary>
    public int QueueOffset { get; set; }

    public int Queue => (Shader?.Queue ?? Shader.SolidQueue) + QueueOffset;

    public IEnumerable<string> Keywords => _keywords.Enabled;

    public Color Color
    {
        get => Values.GetColor(ColorId);
        set => Values.Set(ColorId, value);
    }

    public Texture? MainTexture
    {
        get => Values.GetTexture(MainTextureId);
        set => Values.Set(MainTextureId, value);
    }

    public void SetKeyword(string keyword, bool enabled) => _keywords.Set(keyword, enabled);

    /// <summary>Whether the shader has the property or a value was set for it.</summary>
    public bool Has(PropertyId property) => Values.Contains(property) || Shader?.Has(property) == true;

    /// <summary>Whether both materials look the same in a picture.</summary>
    public bool LooksLike(Material other) =>
        Shader == other.Shader && QueueOffset == other.QueueOffset && _keywords.Bits == other._keywords.Bits && Values.HasSameValues(other.Values);

    /// <summary>Changes with everything that would change a picture.</summary>
    internal int Version => HashCode.Combine(Values.Version, _keywords.Bits, Shader);

    internal void AddTo(ref PictureHash hash)
    {
        hash.Add(Shader);
        hash.Add(_keywords.Bits);
        Values.AddTo(ref hash);
    }

    /// <summary>Returns an independent copy with the same name.</summary>
    public Material Clone()
    {
        var clone = new Material(Shader) { Name = Name };
        clone.CopyValues(this);
        return clone;
    }

    /// <summary>Copies values, keywords and queue of another material, but not its shader.</summary>
    public void CopyValues(Material source)
    {
        Values.CopyValues(source.Values);
        _keywords = source._keywords;
        QueueOffset = source.QueueOffset;
    }

    /// <summary>Prepares the device for drawing with one pass; returns false when there is nothing to draw with.</summary>
    internal bool Activate(GraphicsDevice device, RenderWorld world, int pass, PropertySet? renderer, bool mirrored)
    {
        if (!this.Exists() || Shader is null) return false;
        var program = Shader.Program(device, _keywords.Bits | world.Keywords.Bits, pass);
        if (program is null) return false;

        var state = Shader.State;
        if (Values.Contains(SourceAlphaId)) state.SourceAlpha = (BlendFactor)Values.GetInt(SourceAlphaId);
        if (Values.Contains(TargetAlphaId)) state.TargetAlpha = (BlendFactor)Values.GetInt(TargetAlphaId);
        if (Values.Contains(CullId)) state.Cull = (CullMode)Values.GetInt(CullId);
        // A picture that will be blended over another one needs a correct alpha.
        if (world.IsDrawingSoft) (state.SourceAlpha, state.TargetAlpha) = (BlendFactor.One, BlendFactor.OneMinusSrcAlpha);
        device.Apply(state, mirrored);
        program.Use(device, renderer, Values, world.Globals);
        return true;
    }
}
