/*
 * Wraps repeated steps of setting up materials for the passes of the chain: switching keywords,
 * assigning textures and passing texel sizes.
 */
using System.Numerics;
using Vantra;

namespace QVX.Render;

/// <summary>Sets a keyword of a material only when it changes.</summary>
public sealed class MaterialKeywordWrapper
{
    private readonly Material _material;
    private readonly string _keyword;
    private bool _isEnabled;

    public MaterialKeywordWrapper(Material material, string keyword, bool defaultValue)
    {
        (_material, _keyword, _isEnabled) = (material, keyword, defaultValue);
        // Writes the default at once, so that the remembered state matches the material. A keyword
        // switched elsewhere would go unnoticed, and the setter could then skip a needed change.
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
        // The filter is set on the texture itself, so it also holds for other materials that read
        // it, until the next call changes it.
        if (texture.Exists()) texture.Filter = filterMode;
        material.Values.Set(nameId, texture);
    }

    public static void SetTexelSize(Material material, Texture texture) =>
        material.Values.Set(Snid.TexelSize, new Vector4(1f / texture.Width, 1f / texture.Height, 0, 0));
}
