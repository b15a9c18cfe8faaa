using QVX.Cloud.Shared.Data;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using QVX.Sound;
using Vantra;
using Vyro;
using Vyro.Internal;

namespace QVX.Customizer;

/// <summary>
/// Builds a car, with or without physics and sound: <c>CarBuilder.NewCar(asset, true, true, true).ForRace().Create()</c>. A builder can
/// be used only once.
/// </summary>
public sealed partial class CarBuilder
{
    private const int PrewarmSteps = 100;

    /// <summary>Traces rays against the flat road; shared by all cars.</summary>
    public static readonly FastRayTracer RayTracer = new();

    private readonly string _assetName;
    private readonly bool _addPhysics, _addSound, _addRpm;

    private CarLightsSetter? _carLightsSetter;
    private bool _inRace;
    private CarGeometry? _carGeometryReference;
    private CarCustomizer? _customizer;
    private AdditionalOptions _additionalOptions;

    /// <summary>Equipment that a car needs only in a race.</summary>
    public record struct AdditionalOptions
    {
        public bool AddWheelPreventBreaks { get; set; }
        public bool AddWheelSmoke { get; set; }
        public bool AddSkidmarks { get; set; }
        public bool AddCarShaker { get; set; }
        public bool AddVfxNitro { get; set; }
        public bool AddVfxExhaustFire { get; set; }
        public bool AddCrashSmoke { get; set; }
        public bool AddCarDriver { get; set; }

        public static AdditionalOptions All => new()
        {
            AddWheelPreventBreaks = true, AddWheelSmoke = true, AddSkidmarks = true, AddCarShaker = true,
            AddVfxNitro = true, AddVfxExhaustFire = true, AddCrashSmoke = true, AddCarDriver = true,
        };
    }

    public CarBuilder(string assetName, bool physics, bool sound, bool rpm)
    {
        (_assetName, _addPhysics, _addSound, _addRpm) = (assetName, physics, sound, rpm);
        _carGeometryReference = LoadCarPrefab(assetName);
        _customizer = new(_carGeometryReference, null);
    }

    /// <summary>Returns a builder for a car in its stock paint.</summary>
    public static CarBuilder NewCar(string assetName, bool physics, bool sound, bool rpm)
    {
        var builder = new CarBuilder(assetName, physics, sound, rpm);
        builder._customizer!.SelectMaterial(builder._customizer.GetDefaultVariant(), CarPart.All);
        return builder;
    }

    public static CarGeometry LoadCarPrefab(string assetName) =>
        Assets.Load<CarGeometry>($"Cars/{assetName}/{assetName}") ?? throw new ArgumentException($"There is no car \"{assetName}\".", nameof(assetName));

    /// <summary>Returns the template itself, for reading its description; do not simulate it.</summary>
    public static VYROCar LoadPhysics(string assetName) =>
        Assets.Load<VYROCar>("Physics/" + assetName) ?? throw new ArgumentException($"There is no car \"{assetName}\".", nameof(assetName));

    public static SceneObject? LoadRimPrefab(string name) => Assets.Load<SceneObject>("Rims/" + name);

    public CarBuilder ForRace() => For(inRace: true, null);

    /// <param name="carLightsSetter">Null builds a car without lights.</param>
    public CarBuilder For(bool inRace, CarLightsSetter? carLightsSetter)
    {
        (_inRace, _carLightsSetter) = (inRace, carLightsSetter);
        return this;
    }

    public CarBuilder AddOptions(AdditionalOptions options)
    {
        _additionalOptions = options;
        return this;
    }

    /// <summary>Replaces the car's look; null keeps the current one.</summary>
    public CarBuilder SetCustomizer(CarCustomizer? customizer)
    {
        _customizer = customizer ?? _customizer;
        return this;
    }

    public CarBuilder CustomPart(CarPart part, CustomizationVariant variant) => Customize(c => c.SelectPart(part, variant));
    public CarBuilder CustomMaterial(CustomizationVariant variant, CarPart part) => Customize(c => c.SelectMaterial(variant, part));
    public CarBuilder CustomPartColor(CarPart part, Color? color) => Customize(c => c.SelectPartColor(part, color));
    public CarBuilder CustomPartPaint(CarPart part, PaintFinishType? finish) => Customize(c => c.SelectPartPaint(part, finish));
    public CarBuilder CustomColor(Color color) => CustomPartColor(CarPart.All, color);
    public CarBuilder CustomPaint(PaintFinishType finish) => CustomPartPaint(CarPart.All, finish);
    public CarBuilder CustomWindowClassColor(Color color) => Customize(c => c.WindowGlassColor = color);
    public CarBuilder CustomRim(string name) => Customize(c => c.Wheels.SelectRim(name));
    public CarBuilder CustomRimColor(Color color) => Customize(c => c.Wheels.Color = color);
    public CarBuilder CustomUnderglow(Color color) => Customize(c => c.UnderglowColor = color);
    public CarBuilder CustomWheelProfile(bool lowProfile) => Customize(c => c.Wheels.LowProfile = lowProfile);

    public CarBuilder CustomPlate(string? owner) => Customize(c => c.PlateOwner = owner);

    /// <param name="position">Centre of the decal, as shares of the side's length and height.</param>
    /// <param name="scale">Half its width in metres.</param>
    /// <param name="color">Fills a decal that is a plain shape; null for a picture in its own colours.</param>
    public CarBuilder CustomDecal(DecalView side, Texture picture, System.Numerics.Vector2 position, float scale, float angle = 0, bool flipped = false, Color? color = null) =>
        Customize(c => c.Decals.Add(new(side, color is not null, picture, angle, scale, position, flipped, color)));

    public void Release()
    {
        _carGeometryReference = null;
        _customizer = null;
    }

    /// <summary>Creates a car at the position of a parent, settled on its springs.</summary>
    /// <param name="rotation">Degrees about the car's own up axis.</param>
    public CarData CreateWithPrewarm(Transform parent, float rotation)
    {
        var car = Create();
        car.Root!.TurnLocal(System.Numerics.Vector3.UnitY, rotation);
        car.Root.Position = parent.Position;
        car.Vyro!.SetRigidbody();
        car.Vyro.PrewarmPhysics(PrewarmSteps);
        return car;
    }

    public CarData Create()
    {
        if (_carGeometryReference is not { } model || _customizer is not { } customizer)
            throw new InvalidOperationException("A car builder can be used only once.");

        var physics = LoadPhysics(_assetName);
        var carDesc = physics.GetCarDesc();
        var car = CreateBody(model, physics.Object);
        var geometry = car.Geometry!;

        var (body, bounds) = (physics.Transform.LocalPosition, carDesc.weight.bounds);
        geometry.Init(body, new(bounds.center - body, bounds.extents), RayTracer);
        geometry.SetupParts(_assetName, customizer.InstalledParts, lazyLoading: true);
        geometry.SetupWheelsProfile(customizer.Wheels.LowProfile);
        geometry.SetupWheelsSize(carDesc);
        geometry.SetupWheelsRimPrefab(customizer.Wheels.Prefab);
        geometry.SetupWheelsRimColor(customizer.Wheels.Color);

        car.MaterialCustomizer = CarMaterialCustomizer.Create(geometry, customizer.Parts, customizer.Decals);
        geometry.SetupMaterials(car.MaterialCustomizer.Materials, car.MaterialCustomizer.UniqueMaterials, customizer.Parts);
        geometry.SetupPlate(customizer.PlateOwner);
        geometry.SetupWindowGlass(customizer.WindowGlassColor);
        geometry.SetupUnderglow(customizer.UnderglowColor, null);
        car.WheelsPositions = [.. geometry.Wheels.Select(wheel => wheel.Locator.LocalPosition)];

        if (_inRace)
        {
            geometry.SetRaceEnvironment();
            geometry.BodyLocator.Object.Add<RendererBatcher>();
            BatchWheels(geometry);
        }
        else geometry.SetGarageEnvironment();
        AddShadow(geometry);
        if (_carLightsSetter is { } lights) AddLights(geometry, lights);

        if (car.Vyro is { } vyro)
        {
            car.Interpolation = CarPhysicsCustomizer.Setup(vyro, geometry, carDesc, RayTracer);
            car.BurnoutSettings = vyro.Get<CarBurnoutSettings>();
            if (!_inRace) Park(vyro);
            vyro.UpdateWheels();
            ApplyAdditionalOptions(car, carDesc, customizer);
        }
        car.Customizer = customizer;
        Release();
        return car;
    }

    private CarBuilder Customize(Action<CarCustomizer> change)
    {
        change(_customizer!);
        return this;
    }

    private CarData CreateBody(CarGeometry modelTemplate, SceneObject physicsTemplate)
    {
        var model = modelTemplate.Object.Copy();
        model.Name = _assetName;
        var root = model;
        VYROCar? vyro = null;
        CarRpmInterpolator? rpm = null;
        CarSoundMixer? sound = null;
        if (_addPhysics || _addSound || _addRpm)
        {
            root = physicsTemplate.Copy();
            root.Transform.LocalPosition = System.Numerics.Vector3.Zero;
            vyro = root.Get<VYROCar>()!;
            vyro.AutoSimulation = false; // its owner steps it: the race, or the platform
            rpm = root.Get<CarRpmInterpolator>();
            if (!_addRpm)
            {
                rpm?.DestroyNow();
                rpm = null;
            }
            sound = root.Get<CarSoundMixer>();
            if (_addSound && _addPhysics && sound is null) Log.Error("Can't find CarSoundMixer script on the physic car prefab!");
            if (!_addSound || !_addPhysics)
            {
                sound?.DestroyNow();
                sound = null;
            }
            if (!_addPhysics)
            {
                vyro.DestroyNow();
                vyro = null;
            }
            root.Add(model);
        }
        Scenes.Active.Add(root);
        sound?.Init();
        return new() { AssetName = _assetName, Geometry = model.Get<CarGeometry>(), Root = root.Transform, Vyro = vyro, RPM = rpm, Sound = sound };
    }

    private static void Park(VYROCar vyro)
    {
        vyro.SetSteer(.5f, useAssistant: false);
        vyro.Brake = 1;
        vyro.Handbrake = 1;
        vyro.Starter = 0;
        vyro.Ignition = false;
        vyro.Accelerate = 0;
    }
}
