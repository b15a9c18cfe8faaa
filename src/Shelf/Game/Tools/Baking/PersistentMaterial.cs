using System.Numerics;
using Vantra;

namespace BakeTool;

/// <summary>The settings of a material at the time when its scene was baked.</summary>
public sealed class PersistentMaterial
{
    public int RenderQueue { get; init; }
    public Vector2 MainTextureOffset { get; init; }
    public Vector2 MainTextureScale { get; init; } = Vector2.One;
    public string[] ShaderKeywords { get; init; } = [];
    public ShaderProperty[] Properties { get; init; } = [];
}

public sealed class MaterialData(Material material, PersistentMaterial persistentMaterial)
{
    /// <summary>Scale and offset of the main texture.</summary>
    private static readonly PropertyId MainTexture = "_MainTex", MainTexturePlace = "_MainTex_ST";

    public Material Material { get; } = material;
    public PersistentMaterial PersistentMaterial { get; } = persistentMaterial;

    public void ApplyPersistenceToMaterial() => ApplyPersistenceToMaterial(Material, PersistentMaterial);

    /// <summary>Applies the settings to a material. Affects all objects that share it.</summary>
    public static void ApplyPersistenceToMaterial(Material material, PersistentMaterial persistence)
    {
        material.QueueOffset += persistence.RenderQueue - material.Queue;
        foreach (var keyword in material.Keywords.Except(persistence.ShaderKeywords).ToArray()) material.SetKeyword(keyword, false);
        foreach (var keyword in persistence.ShaderKeywords) material.SetKeyword(keyword, true);
        if (IsMainTextureSet(material))
            material.Values.Set(MainTexturePlace, new Vector4(persistence.MainTextureScale, persistence.MainTextureOffset.X, persistence.MainTextureOffset.Y));
        ApplyPropertiesToMaterial(material, persistence.Properties);
    }

    public static bool IsMainTextureSet(Material material) => material.Has(MainTexture);

    public static void ApplyPropertiesToMaterial(Material material, IEnumerable<ShaderProperty> properties)
    {
        foreach (var property in properties)
            switch (property.Type)
            {
                case PropType.Color: material.Values.Set(property.NameId, property.ColorValue); break;
                case PropType.Vector: material.Values.Set(property.NameId, property.VectorValue); break;
                case PropType.Texture: material.Values.Set(property.NameId, property.TextureValue); break;
                case PropType.Float or PropType.Range: material.Values.Set(property.NameId, property.FloatValue); break;
            }
    }
}

/// <summary>Restores the materials of a baked scene to their settings at the time of baking.</summary>
public sealed class MaterialSwitcher : Component
{
    [Authored] public MaterialData[] MaterialsDiff { get; set; } = [];

    public void SetMaterialsDiff(IEnumerable<MaterialData> materials) =>
        MaterialsDiff = [.. materials.Select(entry => new MaterialData(entry.Material, entry.PersistentMaterial))];

    protected override void OnWake()
    {
        foreach (var entry in MaterialsDiff) entry.ApplyPersistenceToMaterial();
    }
}
