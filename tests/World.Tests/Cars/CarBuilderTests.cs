using System.Numerics;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Presentation;
using QVX.Race;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Tests;

/// <summary>Checks that the code that builds cars matches their templates.</summary>
public sealed class CarBuilderTests : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly List<string> _problems = [];

    public CarBuilderTests()
    {
        Catalogue.Add(typeof(CarBuilder).Assembly);
        GameLoop.Logged += message =>
        {
            if (message.IsError) _problems.Add(message.Text);
        };
    }

    public void Dispose() => _loop.Dispose();

    public static TheoryData<string> Cars => CarModelTests.Cars;

    [Theory, MemberData(nameof(Cars))]
    public void EveryVariantOfEveryPartFits(string asset)
    {
        Scenes.Active.Add(new SceneObject("lights") { LampTemplates.SetterWithGroundLights() });
        var car = CarBuilder.NewCar(asset, true, true, true).For(inRace: false, Scenes.Find<CarLightsSetter>())
            .AddOptions(CarBuilder.AdditionalOptions.All).Create();
        var geometry = car.Geometry!;
        for (var i = 0; i < 10; i++) _loop.Step(1 / 60.0);

        Assert.Equal(4, geometry.Wheels.Count(wheel => wheel.Tire is not null && wheel.HasCustomizableRim));
        Assert.NotNull(car.Driver);
        Assert.NotNull(car.CrashSmoke);
        Assert.NotNull(geometry.FrontLightLeftLocator);
        Assert.Equal(geometry.ExhaustFxLocators.Count, car.VfxExhaustFire.Count);
        Assert.True(geometry.IsPaintablePart(CarPart.Skirt) && geometry.IsPaintablePart(CarPart.Hood));
        foreach (var part in geometry.Parts)
            foreach (var variant in part.Variants)
            {
                part.SetVariant(variant);
                Assert.Equal(variant, part.CurrentVariant);
            }

        Assert.Empty(_problems);
        car.Destroy();
        Assert.Null(Scenes.Find<CarGeometry>());
    }

    [Fact]
    public void AParkedCarStandsOnItsWheels()
    {
        var car = CarBuilder.NewCar("mizara_kado", true, false, false).Create();
        var place = new SceneObject("platform");
        place.Transform.LocalPosition = new(3, 0, 5);
        car.SetupToTransform(place.Transform, 0, prewarm: true, allowWheelRotation: true);
        _loop.Step(1 / 60.0);

        Assert.All(car.Geometry!.Wheels, wheel => Assert.InRange(wheel.Locator.Position.Y - wheel.Radius, -.02f, .02f));
        Assert.InRange(Vector3.Distance(car.Root!.Position, place.Transform.Position), 0, .05f);
    }

    [Fact]
    public void AModelCanBeBuiltWithoutPhysics()
    {
        var car = CarBuilder.NewCar("pomlo_tik", false, false, false).AddOptions(CarBuilder.AdditionalOptions.All).Create();

        Assert.Same(car.Geometry!.Transform, car.Root);
        Assert.Null(car.Vyro);
        Assert.Empty(car.VfxNitro);
        Assert.Null(car.Driver);
    }

    /// <summary>An unknown variant in a stored look must not stop a car from being shown.</summary>
    [Theory]
    [InlineData(CustomizationVariant.B, null, "#C21420FF")]
    [InlineData(CustomizationVariant.Q, null, null)]
    [InlineData(CustomizationVariant.S, "#11FF2280", "#11FF2280")]
    public void TheSelectedPaintAppliesToTheWholeCar(CustomizationVariant variant, string? color, string? worn)
    {
        var look = Customize.CreateDefault() with { StockMaterial = variant, PaintColor = color };
        var car = CarBuilder.NewCar("mizara_kado", false, false, false).SetCustomizer(CarCustomizer.From(look, "mizara_kado")).Create();
        var geometry = car.Geometry!;
        var expected = worn is null ? geometry.StockPaintVariants[CustomizationVariant.S].Color : Color.Parse(worn);

        foreach (var cache in geometry.MeshRenderers)
            if (CarPaintMaterialLibrary.IsCarPaint(cache.SharedMaterial)) Assert.Equal(expected, cache.MeshRenderer.Material!.Color);
    }

    /// <summary>Parts are found by the materials in the template, so that a second coat of paint goes where the first one was.</summary>
    [Fact]
    public void APartKeepsItsOwnPaintWhenTheLookIsAppliedAgain()
    {
        var car = CarBuilder.NewCar("mizara_kado", false, false, false).CustomPartColor(CarPart.Hood, Color.Red).Create();
        var (geometry, customizer) = (car.Geometry!, car.Customizer!);

        customizer.SelectPartColor(CarPart.All, Color.White);
        car.MaterialCustomizer!.Refresh(geometry, customizer.Parts);
        geometry.SetupMaterials(car.MaterialCustomizer.Materials, car.MaterialCustomizer.UniqueMaterials, customizer.Parts);

        Assert.Equal(Color.Red, PaintOf("hood"));
        Assert.Equal(Color.White, PaintOf("doors"));

        Color PaintOf(string part) => geometry.MeshRenderers.First(cache => cache.SharedMaterial.Name == part).MeshRenderer.Material!.Color;
    }

    /// <summary>In the garage, players can preview a finish without buying it.</summary>
    [Fact]
    public void ARemovedFinishLeavesNothingBehind()
    {
        var car = CarBuilder.NewCar("mizara_kado", false, false, false).Create();
        var (geometry, customizer) = (car.Geometry!, car.Customizer!);
        var doors = geometry.MeshRenderers.First(cache => cache.SharedMaterial.Name == "doors").MeshRenderer;
        Dress(null);
        var before = doors.Material!.Clone();

        Dress(PaintFinishType.CARBON_GLOSS);
        Assert.False(before.Values.HasSameValues(doors.Material.Values));
        Dress(null);
        Assert.True(before.Values.HasSameValues(doors.Material.Values));

        void Dress(PaintFinishType? finish)
        {
            customizer.GetPart(CarPart.All).Paint = finish;
            car.MaterialCustomizer!.Refresh(geometry, customizer.Parts);
            geometry.SetupMaterials(car.MaterialCustomizer.Materials, car.MaterialCustomizer.UniqueMaterials, customizer.Parts);
        }
    }

    /// <summary>In a race, the tail lamps are off at first.</summary>
    [Fact]
    public void ALampSwitchedOnLaterLightsTheSameAreaOfTheRoad()
    {
        var setter = LampTemplates.SetterWithGroundLights();
        Assert.Equal(Light(inRace: false), Light(inRace: true));

        float Light(bool inRace)
        {
            var car = CarBuilder.NewCar("mizara_kado", true, false, false).For(inRace, setter).Create().Geometry!;
            car.Object.Get<CarLights>()!.ShowRearLights(true);
            _loop.Step(1 / 60.0);
            var corners = car.RearLightLocator.Object.GetBelow<CarLightOnGround>()!.Get<MeshRenderer>()!.Mesh!.Positions;
            return MathF.Round(Vector3.Distance(corners[0], corners[1]), 3);
        }
    }

    /// <summary>Also applies to an underglow that is being previewed in the garage.</summary>
    [Fact]
    public void AnUnderglowShrinksTheShadow()
    {
        var car = CarBuilder.NewCar("mizara_kado", true, false, false).Create().Geometry!;
        var dark = Width();
        car.SetupUnderglow(Color.Red, null);
        Assert.Equal(.7f, Width() / dark, .001f);
        car.SetupUnderglow(null, null);
        Assert.Equal(dark, Width(), .001f);

        float Width()
        {
            _loop.Step(1 / 60.0);
            var corners = car.BodyLocator.Object.GetBelow<CarGroundShadow>()!.Get<MeshRenderer>()!.Mesh!.Positions;
            return Vector3.Distance(corners[0], corners[2]);
        }
    }

    /// <summary>In a race, the number plates of all parts are drawn as one. In the garage, another car of the same model may replace this one.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void ACarShowsItsOwnersNumberAndFreesItsTexture(bool inRace)
    {
        var model = Lettering(Build(null));
        var (car, rival) = (Build("3f9c"), Build("Mika Dorn"));
        var own = Lettering(car);
        Assert.Distinct([model, own, Lettering(rival)]);

        car.Customizer!.PlateOwner = null;
        car.MaterialCustomizer!.Refresh(car.Geometry!, car.Customizer.Parts);
        if (!inRace)
        {
            car.Geometry!.SetupMaterials(car.MaterialCustomizer.Materials, car.MaterialCustomizer.UniqueMaterials, car.Customizer.Parts);
            car.Geometry.SetupPlate(null);
            Assert.Same(model, Lettering(car));
        }
        car.Destroy();
        _loop.Step(1 / 60.0);
        Assert.False(own.Exists());
        Assert.True(model.Exists());

        CarBuilder.CarData Build(string? owner) => CarBuilder.NewCar("mizara_kado", true, false, false).For(inRace, null).CustomPlate(owner).Create();

        static Texture Lettering(CarBuilder.CarData car) => Assert.Single(car.Geometry!.BodyLocator.Object.GetAllBelow<MeshRenderer>()
            .SelectMany(renderer => renderer.Materials).Select(material => material?.MainTexture).OfType<Texture>().Where(texture => texture.Name == CarLettering.Name).Distinct());
    }

    /// <summary>Players know their car's number, so it must never change for a stored car.</summary>
    [Fact]
    public void PlateNumbersAreShortAndNeverChange()
    {
        string[] owners = [.. Enumerable.Range(0, 500).Select(i => new Guid(i, 7, 1, new byte[8]).ToString())];
        var numbers = owners.Select(CarLettering.GetOwnerPlate).ToArray();

        Assert.Equal("BV 759 K", CarLettering.GetOwnerPlate("Mika Dorn"));
        Assert.All(numbers, number => Assert.Matches("^[BKLMNRTV]{2} [1-9][0-9]{2} [BKLMNRTV]$", number));
        Assert.InRange(numbers.Distinct().Count(), 495, 500);
    }

    [Fact]
    public void ARimReplacesTheStockOneUntilItIsRemoved()
    {
        var car = CarBuilder.NewCar("mizara_kado", false, false, false).CustomRim("mesh_8").CustomRimColor(Color.Red).Create();
        var wheel = car.Geometry!.WheelFrontLeft;

        Assert.False(wheel.StockRimParent!.Object.ActiveSelf);
        var rim = wheel.RimParent.Object.GetBelow<MeshRenderer>()!;
        Assert.Equal(Color.Red, rim.Material!.Color);
        // It fits the size of the wheel, whatever the car.
        Assert.Equal(18 * .0254f / 2, rim.Bounds.Extents.Y, .01f);

        car.Geometry.SetupWheelsRimPrefab(null);
        Assert.True(wheel.StockRimParent.Object.ActiveSelf);
        Assert.Empty(wheel.RimParent.Children);
    }
}
