using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>One keyword of one material, touched only when it changes.</summary>
public sealed class MaterialKeywordWrapper
{
    private readonly Material _material;
    private readonly string _keyword;
    private bool _isEnabled;

    public MaterialKeywordWrapper(Material material, string keyword, bool defaultValue)
    {
        (_material, _keyword, _isEnabled) = (material, keyword, defaultValue);
        material.SetKeyword(keyword, defaultValue);
    }

    public bool Enabled
    {
        get => _isEnabled;
        set
        {
            if (_isEnabled == value) return;
            _isEnabled = value;
            _material.SetKeyword(_keyword, value);
        }
    }
}

public static class MaterialSetupUtils
{
    public static void SetTexture(Material material, PropertyId nameId, Texture? texture, TextureFilter filterMode)
    {
        if (texture.Exists()) texture.Filter = filterMode;
        material.Values.Set(nameId, texture);
    }

    public static void SetTexelSize(Material material, Texture texture) =>
        material.Values.Set(Snid.TexelSize, new Vector4(1f / texture.Width, 1f / texture.Height, 0, 0));
}

/// <summary>Gives an object copies of those of its materials that have one of the named properties, to change them together.</summary>
public sealed class MaterialSetuper
{
    private readonly PropertyId[] _properties;
    private readonly Material[][] _materials;

    public MaterialSetuper(SceneObject root, string[] propertyNames, bool hierarhical)
    {
        _properties = Array.ConvertAll(propertyNames, name => (PropertyId)name);
        var renderers = hierarhical ? root.GetAllBelow<MeshRenderer>(includeInactive: true).ToArray() : root.Get<MeshRenderer>() is { } own ? [own] : [];
        var clones = renderers.SelectMany(renderer => renderer.Materials).Distinct()
            .Where(material => _properties.Any(material.Has))
            .ToDictionary(material => material, material => material.Clone());
        foreach (var renderer in renderers)
            renderer.Materials = Array.ConvertAll(renderer.Materials, material => clones.GetValueOrDefault(material, material));
        _materials = Array.ConvertAll(_properties, property => clones.Values.Where(clone => clone.Has(property)).ToArray());
    }

    public void SetVector(int index, Vector4 vector)
    {
        foreach (var material in _materials[index]) material.Values.Set(_properties[index], vector);
    }

    public void SetFloat(int index, float value)
    {
        foreach (var material in _materials[index]) material.Values.Set(_properties[index], value);
    }
}
