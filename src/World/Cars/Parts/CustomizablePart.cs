using Q2Z.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Customizer;

/// <summary>A part that can be exchanged: loads its variants when they are first shown, and shows one of them.</summary>
[Authored]
public sealed class CustomizablePart(SceneObject anchor, CarPart part, CustomizationVariant[] variants)
{
    private readonly SceneObject _anchor = anchor;
    private Dictionary<CustomizationVariant, SceneObject?> _variantRoots = [];
    private CarBodyComponents? _bodyComponents;
    private string _path = "";

    public CarPart Part { get; } = part;

    /// <summary>The first one is the last resort of <see cref="SetVariant"/>.</summary>
    public CustomizationVariant[] Variants { get; } = variants;
    public CustomizationVariant CurrentVariant { get; set; }

    public void Init(CarBodyComponents bodyComponents, string path, bool lazyLoading, CustomizationVariant? currentVariant)
    {
        Log.Assert(_anchor.Transform.Children.Count == 0, _anchor.Name);
        _bodyComponents = bodyComponents;
        _path = path;
        _variantRoots = new(Variants.Length);
        foreach (var variant in Variants) _variantRoots[variant] = lazyLoading ? null : LoadVariant(variant);
        SetVariant(currentVariant);
    }

    public bool ContainsVariant(CustomizationVariant variant) => Variants.Contains(variant);

    /// <summary>Loads a variant; returns null if it has no template.</summary>
    public SceneObject? LoadVariant(CustomizationVariant variant)
    {
        var path = $"{_path}{_anchor.Name}_{variant.ToLetter()}";
        if (Assets.Load<SceneObject>(path) is not { } template)
        {
            Log.Error($"CustomizablePart. Asset {path} not found!");
            return null;
        }
        var root = template.Copy();
        _anchor.Add(root);
        switch (Part)
        {
            case CarPart.FrontWheels: _bodyComponents!.AddFrontWheels(_anchor.Transform); break;
            case CarPart.RearWheels: _bodyComponents!.AddRearWheels(_anchor.Transform); break;
            default: _bodyComponents!.AddComponents(root); break;
        }
        return root;
    }

    /// <summary>Shows the wanted variant, or else the stock one, R, or the first.</summary>
    public void SetVariant(CustomizationVariant? variant)
    {
        foreach (var child in _anchor.Transform.Children.ToArray()) child.Object.SetActive(false);
        if (variant is { } wanted && TrySetVariant(wanted)) return;
        if (TrySetVariant(CustomizationVariant.S) || TrySetVariant(CustomizationVariant.R)) return;
        if (Variants.Length > 0 && TrySetVariant(Variants[0])) return;
        Log.Error("CustomizablePart. Can't find any customization variant");
    }

    public bool TrySetVariant(CustomizationVariant variant)
    {
        if (!_variantRoots.TryGetValue(variant, out var root)) return false;
        if (!root.Exists()) _variantRoots[variant] = root = LoadVariant(variant);
        if (!root.Exists()) return false;
        root.SetActive(true);
        CurrentVariant = variant;
        return true;
    }
}
