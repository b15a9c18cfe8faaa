using System.Numerics;
using Q2Z.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.SerializationData.Balance.Impl;
using Vantra;
using Vyro;
using Material = Vantra.Material;

namespace QVX.Customizer;

/// <summary>Gives access to the locators, parts, wheels and materials of a car's model; belongs on its root.</summary>
public sealed class CarGeometry : Component
{
    private const string UnderglowPath = "CarVfx/CarUnderGlow";

    private Dictionary<CustomizationVariant, Material>? _stockPaintVariants;

    /// <summary>The visible body. The wheels are not attached to it, so that its bobbing never moves them.</summary>
    [Authored] public required Transform BodyLocator { get; init; }

    // Points on the car that the upgrades refer to.
    [Authored(Optional = true)] public Transform? EngineLocator { get; init; }
    [Authored(Optional = true)] public Transform? ForcedInductionLocator { get; init; }
    [Authored(Optional = true)] public Transform? DrivetrainLocator { get; init; }
    [Authored(Optional = true)] public Transform? IntakeLocator { get; init; }
    [Authored(Optional = true)] public Transform? NitrousLocator { get; init; }
    [Authored(Optional = true)] public Transform? GripLocator { get; init; }
    [Authored(Optional = true)] public Transform? WeightLocator { get; init; }
    [Authored(Optional = true)] public Transform? SuspensionLocator { get; init; }
    [Authored(Optional = true)] public Transform? TuningLocator { get; init; }

    [Authored] public required CustomizablePart[] Parts { get; init; }
    [Authored] public required CarBodyComponents BodyComponents { get; init; }

    /// <summary>
    /// A single letter names the stock paint of that variant; "a_trim" names what replaces the material "trim" in
    /// variant A.
    /// </summary>
    [Authored] public required Material[] StockPaintMaterials { get; init; }

    /// <summary>Centre of the front axle.</summary>
    public Transform? FrontLocator { get; private set; }
    /// <summary>Centre of the rear axle.</summary>
    public Transform? RearLocator { get; private set; }
    public CarUnderglow? Underglow { get; private set; }

    /// <summary>Bounds of the body in its local space.</summary>
    public Box Bounds { get; private set; }
    public IRayTracer? RayTracer { get; private set; }

    public Transform DriverLocator => BodyComponents.DriverLocator;
    public Transform HoodFxLocator => BodyComponents.HoodFxLocator;
    public Transform? NitroNewYearFxLocator => BodyComponents.NitroNewYearFxLocator;
    public Transform? FrontFlareLeftLocator => BodyComponents.FrontFlareLeftLocator;
    public Transform? FrontFlareRightLocator => BodyComponents.FrontFlareRightLocator;
    public Transform? FrontLightLeftLocator => BodyComponents.FrontLightLeftLocator;
    public Transform? FrontLightRightLocator => BodyComponents.FrontLightRightLocator;
    public Transform RearLightLocator => BodyComponents.RearLightLocator;
    public IReadOnlyList<Transform> ExhaustFxLocators => BodyComponents.ExhaustFxLocators;
    public IReadOnlyList<Transform> FlareLocators => BodyComponents.FlareLocators;
    public IReadOnlyList<Transform> LightLocators => BodyComponents.LightLocators;
    public IReadOnlyList<MeshRendererCache> MeshRenderers => BodyComponents.MeshRenderers;
    public Material? WindowMaterial => BodyComponents.WindowMaterial;
    public bool HasWindows => WindowMaterial.Exists();
    public bool HasUnderglow => Underglow.Exists();

    public IEnumerable<Wheel> Wheels => BodyComponents.Wheels.OfType<Wheel>();
    public Wheel WheelFrontLeft => GetWheel(0);
    public Wheel WheelFrontRight => GetWheel(1);
    public Wheel WheelRearLeft => GetWheel(2);
    public Wheel WheelRearRight => GetWheel(3);

    public Wheel GetWheel(int index) =>
        BodyComponents.Wheels[index] ?? throw new InvalidOperationException($"{Name} has no wheels yet: its parts have not been set up.");

    public void Init(Vector3 bodyPosition, Box bounds, IRayTracer rayTracer)
    {
        RayTracer = rayTracer;
        BodyLocator.LocalPosition = bodyPosition;
        Bounds = bounds;
    }

    public void Init(Vector3 bodyPosition, Box bounds, bool lazyLoading, IRayTracer rayTracer)
    {
        Init(bodyPosition, bounds, rayTracer);
        SetupParts(Name, null, lazyLoading);
    }

    /// <param name="installedParts">A part that is missing here shows its stock variant.</param>
    public void SetupParts(string assetName, IReadOnlyDictionary<CarPart, CustomizationVariant>? installedParts, bool lazyLoading)
    {
        foreach (var part in Parts)
            part.Init(BodyComponents, $"Cars/{assetName}/", lazyLoading, Installed(installedParts, part.Part));
        foreach (var wheel in Wheels) wheel.InitCurrentVariant();
        InitFrontLocator();
    }

    /// <summary>
    /// Shows other variants. After a change of wheels the car must be built again, because its physics still refers to the locators of
    /// the old ones.
    /// </summary>
    public void ReSetupParts(IReadOnlyDictionary<CarPart, CustomizationVariant> installedParts)
    {
        foreach (var part in Parts) part.SetVariant(Installed(installedParts, part.Part));
        foreach (var wheel in Wheels) wheel.InitCurrentVariant();
    }

    public CustomizablePart? GetPart(CarPart part) => Array.Find(Parts, candidate => candidate.Part == part);

    public bool ContainsPartMaterial(Material material) => BodyComponents.ContainsPartMaterial(material);
    public Material? GetPartMaterial(CarPart part) => BodyComponents.GetPartMaterial(part);
    public CarPart? GetPartByMaterial(Material material) => BodyComponents.GetPartByMaterial(material);

    /// <summary>Whether paint on a part is visible.</summary>
    public bool IsPaintablePart(CarPart part)
    {
        if (part is CarPart.FrontWheels or CarPart.RearWheels) return false;
        if (part == CarPart.All) return true;
        return GetPartMaterial(part) is { } paint &&
            MeshRenderers.Any(cache => cache.SharedMaterial == paint && cache.MeshRenderer.Object.ActiveInHierarchy);
    }

    public void SetupWheelsSize(CarDesc carDesc)
    {
        for (var i = 0; i < 4; i++)
        {
            var tyre = i < 2 ? carDesc.frontTyre : carDesc.rearTyre;
            GetWheel(i).SetSize(tyre.discDiam, tyre.profile, tyre.width);
        }
    }

    /// <summary>Installs low-profile or default tyres on all four wheels, unless the front left one has them already.</summary>
    public void SetupWheelsProfile(bool lowProfile)
    {
        if (lowProfile == WheelFrontLeft.IsLowProfileInstalled) return;
        foreach (var wheel in Wheels)
        {
            if (lowProfile) wheel.InstallLowProfile();
            else wheel.InstallDefaultProfile();
        }
    }

    /// <param name="rim">Null restores the car's own rims.</param>
    public void SetupWheelsRimPrefab(SceneObject? rim)
    {
        foreach (var wheel in Wheels)
        {
            if (wheel.StockRimParent is not { } stock) continue;
            wheel.RimParent.DestroyChildren();
            if (rim.Exists()) wheel.RimParent.Object.Add(rim.Copy());
            stock.Object.SetActive(!rim.Exists());
        }
    }

    public void SetupWheelsRimColor(Color? color)
    {
        if (color is not { } tint) return;
        foreach (var wheel in Wheels)
        {
            foreach (var renderer in wheel.ShownRim.Object.GetAllBelow<MeshRenderer>()) GetMaterial(renderer).Color = tint;
        }
    }

    /// <summary>Returns the renderer's own copy of its material.</summary>
    public static Material GetMaterial(MeshRenderer renderer) => renderer.OwnMaterials[0];

    /// <summary>
    /// Applies materials to the body. Every renderer has its own copy, whose values come from the customised paint, from a material that
    /// replaces the authored one in the selected variant, or from the authored one itself.
    /// </summary>
    /// <param name="materials">By part; must contain the one of the whole car.</param>
    /// <param name="uniqueMaterials">By name, like "a_trim".</param>
    public void SetupMaterials(IReadOnlyDictionary<CarPart, Material> materials,
        IReadOnlyDictionary<string, Material> uniqueMaterials, IReadOnlyDictionary<CarPart, CarPartCustomizer> customParts)
    {
        var wholeCar = materials[CarPart.All];
        var wholeVariant = VariantOf(CarPart.All);
        foreach (var cache in MeshRenderers)
        {
            var authored = cache.SharedMaterial;
            if (authored == WindowMaterial) continue;
            if (!ContainsPartMaterial(authored))
            {
                ReplaceMaterial(cache.MeshRenderer, wholeVariant, authored, authored);
                continue;
            }
            var part = GetPartByMaterial(authored);
            var paint = part is { } known && materials.TryGetValue(known, out var own) ? own : wholeCar;
            // The last finish may have had more values than this one, such as a print.
            GetMaterial(cache.MeshRenderer).Values.Clear();
            GetMaterial(cache.MeshRenderer).CopyValues(authored);
            ReplaceMaterial(cache.MeshRenderer, part is { } of ? VariantOf(of) : CustomizationVariant.S, authored, paint);
        }

        CustomizationVariant VariantOf(CarPart part) =>
            customParts.GetValueOrDefault(part)?.VariantMaterial ?? CustomizationVariant.S;

        void ReplaceMaterial(MeshRenderer renderer, CustomizationVariant variant, Material authored, Material usual)
        {
            var source = uniqueMaterials.GetValueOrDefault($"{variant.ToLetter()}_{authored.Name}", usual);
            GetMaterial(renderer).CopyValues(source);
        }
    }

    /// <summary>Shows the number plate. Must be called after each <see cref="SetupMaterials"/>.</summary>
    /// <param name="owner">See <see cref="CarCustomizer.PlateOwner"/>.</param>
    public void SetupPlate(string? owner) => Object.GetOrAdd<NumberPlate>().Show(owner);

    public IReadOnlyDictionary<CustomizationVariant, Material> StockPaintVariants
    {
        get
        {
            if (_stockPaintVariants is not null) return _stockPaintVariants;
            _stockPaintVariants = [];
            foreach (var material in StockPaintMaterials)
            {
                if (material.Name.Length != 1) continue;
                var variant = Enum.Parse<CustomizationVariant>(material.Name, ignoreCase: true);
                Log.Assert(!_stockPaintVariants.ContainsKey(variant), $"{Name} has two stock paints \"{material.Name}\"");
                _stockPaintVariants[variant] = material;
            }
            return _stockPaintVariants;
        }
    }

    /// <summary>Tints the windows; their opacity stays the same.</summary>
    public void SetupWindowGlass(Color? color)
    {
        if (color is not { } tint || WindowMaterial is not { } glass) return;
        foreach (var cache in MeshRenderers)
            if (cache.SharedMaterial == glass) GetMaterial(cache.MeshRenderer).Color = tint.WithAlpha(glass.Color.A);
    }

    /// <param name="applier">Tints the light probes around the car in the same colour.</param>
    public void SetupUnderglow(Color? color, CarUnderglowLightProbesApplier? applier)
    {
        if (color is not { } glow)
        {
            if (!HasUnderglow) return;
            applier?.RestoreOriginalProbes();
            RemoveUnderglow();
            return;
        }
        applier?.RestoreOriginalProbes();
        applier?.Apply(glow, null);
        if (!HasUnderglow) AddUnderglow();
        if (Underglow.Exists()) Underglow.Color = glow;
    }

    public void AddUnderglow()
    {
        Log.Assert(!HasUnderglow, $"{Name} already has an underglow");
        if (HasUnderglow || Assets.Load<SceneObject>(UnderglowPath) is not { } template) return;
        var glow = template.Copy();
        BodyLocator.Object.Add(glow);
        Underglow = glow.Get<CarUnderglow>();
        Underglow?.Init(this);
    }

    public void RemoveUnderglow()
    {
        Log.Assert(HasUnderglow, $"{Name} has no underglow");
        if (Underglow.Exists()) Underglow.Object.DestroyNow();
        Underglow = null;
    }

    public void SetGarageEnvironment() => BodyComponents.SetGarageEnvironment();
    public void SetRaceEnvironment() => BodyComponents.SetRaceEnvironment();

    private static CustomizationVariant? Installed(IReadOnlyDictionary<CarPart, CustomizationVariant>? parts, CarPart part) =>
        parts is not null && parts.TryGetValue(part, out var variant) ? variant : null;

    private void InitFrontLocator()
    {
        Log.Assert(Object.Find("front_point") is null, $"{Name} already has its axle points");
        FrontLocator = AddMiddle("front_point", WheelFrontLeft, WheelFrontRight);
        RearLocator = AddMiddle("rear_point", WheelRearLeft, WheelRearRight);
    }

    private Transform AddMiddle(string name, Wheel left, Wheel right)
    {
        var point = new SceneObject(name);
        Object.Add(point);
        point.Transform.SetPose((left.Locator.Position + right.Locator.Position) / 2, left.Locator.Rotation);
        return point.Transform;
    }
}
