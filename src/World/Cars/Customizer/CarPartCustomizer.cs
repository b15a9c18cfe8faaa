using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Customizer;

/// <summary>What was chosen for one part, or for the whole car.</summary>
public sealed class CarPartCustomizer(CarPart part)
{
    public CarPart Part { get; } = part;
    public PaintFinishType? Paint { get; set; }
    public Color? Color { get; set; }

    /// <summary>The selected shape of the part.</summary>
    public CustomizationVariant? VariantUpgrade { get; set; }

    /// <summary>The selected stock paint.</summary>
    public CustomizationVariant? VariantMaterial { get; set; }
}

public sealed class WheelsCustomizer
{
    /// <summary>Template of the selected rims; null shows the car's own.</summary>
    public SceneObject? Prefab { get; set; }
    public Color? Color { get; set; }
    public bool LowProfile { get; set; }

    public void SelectRim(string? name) => Prefab = string.IsNullOrEmpty(name) ? null : CarBuilder.LoadRimPrefab(name);
}
