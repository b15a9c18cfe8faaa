using QVX.Cloud.Shared.Data;
using Q2Z.Extensions;
using Vantra;

namespace QVX.Customizer;

/// <summary>
/// The components of a car's model: renderers, paints, locators for effects, wheels. Its template adds those of the shell, every loaded
/// part its own. Everything is found by name.
/// </summary>
[Authored]
public sealed class CarBodyComponents
{
    private const string LeftLight = "frontlights_race2", RightLight = "frontlights_race1";

    private static readonly CarPart[] PartsByValue = Enum.GetValues<CarPart>();

    private readonly List<MeshRendererCache> _meshRenderers = [];
    private readonly Material?[] _partMaterials = new Material?[(int)CarPart.RearWheels + 1];
    private readonly List<Transform> _exhaustFxLocators = [], _flareLocators = [], _lightLocators = [];

    /// <summary>Visible only in the garage.</summary>
    public required SceneObject GarageEnvironment { get; init; }
    /// <summary>Visible only in races.</summary>
    public required SceneObject RaceEnvironment { get; init; }

    public required Transform LightProbeAnchor { get; init; }
    public required Transform DriverLocator { get; init; }
    public required Transform HoodFxLocator { get; init; }
    public required Transform RearLightLocator { get; init; }
    public Transform? NitroNewYearFxLocator { get; init; }

    public Transform? FrontFlareLeftLocator { get; private set; }
    public Transform? FrontFlareRightLocator { get; private set; }
    public Transform? FrontLightLeftLocator { get; private set; }
    public Transform? FrontLightRightLocator { get; private set; }

    public IReadOnlyList<MeshRendererCache> MeshRenderers => _meshRenderers;
    public Material? WindowMaterial { get; private set; }
    public IReadOnlyList<Transform> ExhaustFxLocators => _exhaustFxLocators;
    public IReadOnlyList<Transform> FlareLocators => _flareLocators;
    public IReadOnlyList<Transform> LightLocators => _lightLocators;

    /// <summary>Front left, front right, rear left, rear right; null before their part was loaded.</summary>
    public Wheel?[] Wheels { get; set; } = new Wheel?[4];

    public void AddComponents(SceneObject root)
    {
        AddMeshRenderers(root);
        AddLocators(root);
    }

    public void AddMeshRenderers(SceneObject root)
    {
        foreach (var renderer in root.GetAllBelow<MeshRenderer>(includeInactive: true))
        {
            Log.Assert(renderer.Object.ActiveSelf && _meshRenderers.All(known => known.MeshRenderer != renderer), renderer.Name);
            var material = renderer.Material!;
            _meshRenderers.Add(new(renderer, material));
            if (CarPaintMaterialLibrary.IsCarPaint(material)) AddPaint(renderer, material);
            else if (material.Name.Contains("Window"))
            {
                Log.Assert(WindowMaterial is null || WindowMaterial == material, renderer.Name);
                WindowMaterial = material;
            }
        }
    }

    /// <summary>Replaces renderers by the one that they were merged into.</summary>
    public void Replace(IReadOnlyCollection<MeshRenderer> merged, MeshRenderer renderer)
    {
        _meshRenderers.RemoveAll(cache => merged.Contains(cache.MeshRenderer));
        _meshRenderers.Add(new(renderer, renderer.Material!));
    }

    private void AddPaint(MeshRenderer renderer, Material material)
    {
        if (ParseCarPartByMaterial(material.Name) is not { } part) return;
        ref var slot = ref _partMaterials[(int)part];
        Log.Assert(slot is null || slot == material, renderer.Name);
        slot = material;
    }

    public void AddLocators(SceneObject root)
    {
        foreach (var nitro in root.SlowlyGetAllChildrenByNamePart("vfx_nitro"))
        {
            Log.Assert(!_exhaustFxLocators.Contains(nitro.Transform) && IsPlace(nitro), root.Name);
            _exhaustFxLocators.Add(nitro.Transform);
        }
        if (root.SlowlyGetFirstChildByNamePart("front_flare_left") is { } left)
        {
            Log.Assert(IsPlace(left), left.Name);
            FrontFlareLeftLocator = left.Transform;
        }
        FrontLightLeftLocator ??= FindLight(root, FrontFlareLeftLocator, LeftLight);
        if (root.SlowlyGetFirstChildByNamePart("front_flare_right") is { } right)
        {
            Log.Assert(IsPlace(right), right.Name);
            FrontFlareRightLocator = right.Transform;
        }
        FrontLightRightLocator ??= FindLight(root, FrontFlareRightLocator, RightLight);
        foreach (var flare in root.SlowlyGetAllChildrenByNamePart("flare"))
        {
            Log.Assert(IsPlace(flare), flare.Name);
            AddFlareLocator(flare.Transform);
            AddLightLocator(flare.Transform);
        }
    }

    public void AddLightLocator(Transform locator) => AddPlace(_lightLocators, locator);
    public void AddFlareLocator(Transform locator) => AddPlace(_flareLocators, locator);

    public void AddFrontWheels(Transform anchor)
    {
        Wheels[0] = new(anchor, "fl");
        Wheels[1] = new(anchor, "fr");
    }

    public void AddRearWheels(Transform anchor)
    {
        Wheels[2] = new(anchor, "rl");
        Wheels[3] = new(anchor, "rr");
    }

    public bool ContainsPartMaterial(Material material) =>
        _partMaterials.Any(paint => paint is not null && paint.Name == material.Name);

    /// <summary>Returns the paint of a part, or null for a part that the car lacks and for the whole car.</summary>
    public Material? GetPartMaterial(CarPart part)
    {
        Log.Assert((int)part < _partMaterials.Length, "Assertion failed");
        return (int)part < _partMaterials.Length ? _partMaterials[(int)part] : null;
    }

    public CarPart? GetPartByMaterial(Material material) =>
        Array.IndexOf(_partMaterials, material) is >= 0 and var part ? (CarPart)part : null;

    /// <summary>Returns the first part, in the order of their values, whose name occurs in the name of the material.</summary>
    public static CarPart? ParseCarPartByMaterial(string materialName)
    {
        var name = materialName.ToLowerInvariant();
        foreach (var part in PartsByValue)
            if (name.Contains(part.GetMaterialName(), StringComparison.Ordinal)) return part;
        return null;
    }

    public void SetGarageEnvironment()
    {
        GarageEnvironment.SetActive(true);
        RaceEnvironment.SetActive(false);
    }

    public void SetRaceEnvironment()
    {
        RaceEnvironment.SetActive(true);
        GarageEnvironment.SetActive(false);
    }

    private Transform? FindLight(SceneObject root, Transform? flare, string name)
    {
        if (flare is null) return null;
        var light = RaceEnvironment.Find(name) ?? root.SlowlyGetFirstChildByName(name);
        Log.Assert(light is not null && IsPlace(light), name);
        if (light is null) return null;
        AddLightLocator(light.Transform);
        return light.Transform;
    }

    private static void AddPlace(List<Transform> places, Transform place)
    {
        Log.Assert(place.Children.Count == 0 && !places.Contains(place), place.Name);
        places.Add(place);
    }

    private static bool IsPlace(SceneObject locator) => locator.ActiveSelf && locator.Transform.Children.Count == 0;
}
