using QVX.Race;
using Vantra;
using Vyro;

namespace QVX.Customizer;

public sealed partial class CarBuilder
{
    private const string VfxCarShadow = "CarVfx/CarShadow";
    private const string VfxCarNitro = "CarVfx/VfxNitro";
    private const string VfxCarFront = "CarVfx/VfxNitroFront";
    private const string VfxExhaustFirePath = "CarVfx/VfxExhaustFire";
    private const string VfxWheelSkidmark = "CarVfx/WheelSkidmark";
    private const string VfxSmokeOnStartRight = "CarVfx/SmokeOnStartRight";
    private const string VfxSmokeOnStartLeft = "CarVfx/SmokeOnStartLeft";
    private const string VfxSmokeHood = "CarVfx/smoke_hood";
    private const string VfxDriver = "CarVfx/Driver";

    private static void BatchWheels(CarGeometry geometry)
    {
        MeshRenderer[] parts = [.. geometry.Wheels.SelectMany(static wheel => wheel.Locator.Object.GetAllBelow<MeshRenderer>())];
        var material = geometry.WheelFrontLeft.Tire!.Object.GetBelow<MeshRenderer>()!.Material!.Clone();
        // Only the rim shows the material's colour.
        material.Color = geometry.WheelFrontLeft.ShownRim.Object.GetBelow<MeshRenderer>()!.Material!.Color;
        geometry.Object.Add(new MovingPartsBatcher { Parts = parts, Material = material });
    }

    private static void AddShadow(CarGeometry geometry) =>
        Place(VfxCarShadow, geometry.BodyLocator)?.Get<CarGroundShadow>()?.Init(geometry, RayTracer, null);

    private void AddLights(CarGeometry geometry, CarLightsSetter setter) =>
        geometry.Object.Add<CarLights>().Init(geometry, setter, _inRace);

    private void ApplyAdditionalOptions(CarData car, CarDesc carDesc, CarCustomizer customizer)
    {
        var (geometry, vyro, options) = (car.Geometry!, car.Vyro!, _additionalOptions);
        // Only the driven wheels smoke and leave skid marks.
        var left = carDesc.transmission.gearType == GearType.GEAR_FWD ? WheelIndex.FrontLeft : WheelIndex.RearLeft;
        ReadOnlySpan<(WheelIndex Index, bool Right)> driven = [(left, false), (left + 1, true)];

        if (options.AddWheelPreventBreaks)
            foreach (var wheel in geometry.Wheels) PreventBreaksFromRotation(wheel);
        foreach (var (index, right) in driven)
        {
            var wheel = geometry.GetWheel((int)index);
            if (options.AddWheelSmoke) InitWheelSmoke(vyro, wheel, vyro.GetWheel(index), right, customizer.SmokeColor);
            if (options.AddSkidmarks) InitSkidmark(wheel.Locator.Object, vyro.GetWheel(index));
        }
        if (options.AddCarShaker) car.Shaker = geometry.Object.Add<CarShaker>();
        if (options.AddVfxNitro) car.VfxNitro = AddNitro(geometry);
        if (options.AddVfxExhaustFire) car.VfxExhaustFire = AddExhaustFire(geometry);
        if (options.AddCrashSmoke)
        {
            car.CrashSmoke = Place(VfxSmokeHood, geometry.HoodFxLocator);
            car.CrashSmoke?.SetActive(false);
        }
        if (!options.AddCarDriver) return;
        car.Driver = Place(VfxDriver, geometry.DriverLocator)?.GetBelow<DriverAnimationController>();
        if (car.Driver is null) return;
        car.Driver.Car = vyro;
        MeshRenderer[] pieces = [.. car.Driver.Object.GetAllBelow<MeshRenderer>()];
        car.Driver.Object.Add(new MovingPartsBatcher { Parts = pieces, Material = pieces[0].Material!.Clone() });
    }

    private static void PreventBreaksFromRotation(Wheel wheel)
    {
        foreach (var part in wheel.NoRotationObjects) part.GetOrAdd<PreventRotation>().WheelLocator = wheel.Locator;
    }

    private static void InitWheelSmoke(VYROCar car, Wheel wheel, IWheel vyroWheel, bool right, Color? color)
    {
        // Only in first gear: at higher speeds the car leaves the smoke of a slipping wheel behind, out of view.
        bool Smokes() => car.Gear <= 1 && car.Handbrake < 1 && vyroWheel.GetSmoke();
        Place(right ? VfxSmokeOnStartRight : VfxSmokeOnStartLeft, wheel.Locator)?.Get<SmokeOnStart>()?.Init(wheel.Locator, Smokes, color);
    }

    private static void InitSkidmark(SceneObject locator, IWheel vyroWheel) =>
        locator.Add<WheelSkidMark>().Init(vyroWheel, Assets.Load<Vantra.Material>(VfxWheelSkidmark));

    private static List<VfxNitro> AddNitro(CarGeometry geometry)
    {
        List<VfxNitro> flames = [.. AddEach<VfxNitro>(VfxCarNitro, geometry.ExhaustFxLocators)];
        // One flame at every flare of the right headlamp.
        if (geometry.FrontFlareRightLocator is { } lamp) flames.AddRange(AddEach<VfxNitro>(VfxCarFront, [.. lamp.Children]));
        return flames;
    }

    private static List<VfxExhaustFire> AddExhaustFire(CarGeometry geometry) =>
        [.. AddEach<VfxExhaustFire>(VfxExhaustFirePath, geometry.ExhaustFxLocators)];

    private static IEnumerable<T> AddEach<T>(string path, IReadOnlyList<Transform> places) where T : Component =>
        places.Select(place => Place(path, place)?.GetBelow<T>()).OfType<T>().ToArray();

    /// <summary>Instantiates a template below a parent, at its pose. Returns null if the template does not exist.</summary>
    private static SceneObject? Place(string path, Transform parent) => Assets.Load<SceneObject>(path)?.Instantiate(parent);
}
