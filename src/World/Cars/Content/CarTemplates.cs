using System.Numerics;
using Q2Z.Extensions;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Presentation.Models;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Presentation;

/// <summary>
/// Creates the templates of all cars and of all variants of their parts, from the blueprints and on first use. The names of objects are a
/// contract: the code that assembles and customises a car finds everything by them.
/// </summary>
internal static class CarTemplates
{
    private static readonly (CarPart Part, BodyPart Body, string? Kit)[] Parts =
    [
        (CarPart.Doors, BodyPart.Doors, null),
        (CarPart.FrontBumper, BodyPart.FrontBumper, "f_bumper"),
        (CarPart.RearBumper, BodyPart.RearBumper, "r_bumper"),
        (CarPart.Hood, BodyPart.Hood, "hood"),
        (CarPart.Skirt, BodyPart.Skirt, "skirt"),
        (CarPart.Mirrors, BodyPart.Mirrors, null),
        (CarPart.Spoiler, BodyPart.Spoiler, "spoiler"),
        (CarPart.Top, BodyPart.Top, "top"),
        (CarPart.Trunk, BodyPart.Trunk, null),
        (CarPart.FrontWheels, BodyPart.FrontWheels, "wheels"),
        (CarPart.RearWheels, BodyPart.RearWheels, "wheels"),
    ];

    /// <summary>"Cars/mizara_kado/mizara_kado" is a car, "Cars/mizara_kado/misc_hood_a" one of its hoods.</summary>
    [AddressFamily("Cars/")]
    private static SceneObject? Make(string address)
    {
        if (address.Split('/') is not ["Cars", var asset, var name] || CarSource.Of(asset) is not { } source) return null;
        if (name == asset) return MakeCar(source);
        foreach (var (part, body, kit) in Parts)
        {
            var prefix = $"misc_{part.GetGeometryName()}_";
            if (!name.StartsWith(prefix, StringComparison.Ordinal)) continue;
            var letter = name[prefix.Length..];
            return Letters(source, kit).Contains(letter) ? MakePart(source, part, body, letter == "s" ? null : letter) : null;
        }
        return null;
    }

    private static IEnumerable<string> Letters(CarSource source, string? kit) =>
        (kit is null ? [] : source.Blueprint.Kits.GetValueOrDefault(kit, [])).Prepend("s");

    private static SceneObject MakeCar(CarSource source)
    {
        var model = source.Stock;
        SceneObject body = new("body"), garage = new("garageEnvironment"), race = new("raceEnvironment");
        var root = new SceneObject(source.Asset) { body };
        AddMeshes(body, source, model[BodyPart.Shell], CarPart.Skirt, "shell");

        var parts = new List<CustomizablePart>();
        foreach (var (part, bodyPart, kit) in Parts)
        {
            var letters = Letters(source, kit).ToArray();
            var isWheel = part is CarPart.FrontWheels or CarPart.RearWheels;
            if (!isWheel && letters.Length == 1 && model[bodyPart].IsEmpty) continue;
            var anchor = new SceneObject("misc_" + part.GetGeometryName());
            (isWheel ? root : body).Add(anchor);
            parts.Add(new(anchor, part, [.. letters.Select(letter => Enum.Parse<CustomizationVariant>(letter, ignoreCase: true))]));
        }

        var car = source.Blueprint;
        var offset = source.BodyOffset;
        float nose = model.Max.Z + offset.Z, tail = model.Min.Z;
        foreach (var lamp in model[BodyPart.Shell].Locators) AddFlares(body, lamp);
        race.Add(Place("frontlights_race1", new(.55f, .1f, nose + 3)));
        race.Add(Place("frontlights_race2", new(-.55f, .1f, nose + 3)));
        SceneObject driver = Place("driver", new(-Interior.SeatSide, car.Interior.Y, car.Interior.Seat)),
            hood = Place("hood_fx", model.HoodFx), rear = Place("rear_light", new(0, .1f, tail - .9f)),
            probes = Place("probe_anchor", new(0, .8f, 0));
        foreach (var place in (SceneObject[])[driver, hood, rear, probes]) body.Add(place);
        root.Add(garage);
        root.Add(race);

        var components = new CarBodyComponents
        {
            GarageEnvironment = garage, RaceEnvironment = race, LightProbeAnchor = probes.Transform,
            DriverLocator = driver.Transform, HoodFxLocator = hood.Transform, RearLightLocator = rear.Transform,
        };
        components.AddComponents(body);
        root.Add(new CarGeometry
        {
            BodyLocator = body.Transform, Parts = [.. parts], BodyComponents = components,
            StockPaintMaterials = source.Materials.StockPaints,
        });
        root.Add(new CarShaderData { Body = Box.Between(model.Min + offset, model.Max + offset) });
        return root;
    }

    private static SceneObject MakePart(CarSource source, CarPart part, BodyPart body, string? kit)
    {
        var root = new SceneObject($"misc_{part.GetGeometryName()}_{kit ?? "s"}");
        if (part is CarPart.FrontWheels or CarPart.RearWheels)
        {
            root.Add(MakeWheel(source, part, left: true, kit));
            root.Add(MakeWheel(source, part, left: false, kit));
            return root;
        }
        var kitName = Parts.First(entry => entry.Part == part).Kit;
        var model = kit is null ? source.Stock[body] : source.Kit(kitName!, kit, body);
        AddMeshes(root, source, model, part, part.GetGeometryName());
        foreach (var exhaust in model.Locators)
        {
            root.Add(Place(exhaust.Name + "_right", exhaust.Position));
            if (exhaust.Position.X > .01f) root.Add(Place(exhaust.Name + "_left", exhaust.Position * new Vector3(-1, 1, 1)));
        }
        return root;
    }

    /// <summary>Adds each mesh on its own object without children, because races batch them.</summary>
    private static void AddMeshes(SceneObject parent, CarSource source, PartModel model, CarPart part, string name)
    {
        foreach (var coat in Enum.GetValues<MaterialSlot>())
        {
            if (model[coat].IsEmpty) continue;
            var material = coat switch
            {
                MaterialSlot.Paint => source.Materials.PaintOf(part),
                MaterialSlot.Glass => source.Materials.Window,
                _ => source.Materials.Trim,
            };
            var label = $"{name}_{coat.ToString().ToLowerInvariant()}";
            parent.Add(new SceneObject(label) { new MeshRenderer { Mesh = model[coat].ToMesh(label), Material = material } });
        }
        if (model.Lamps.Count > 0)
            parent.Add(new SceneObject(name + "_glow") { new MeshRenderer { Mesh = LampGlow.Create(model.Lamps), Material = source.Materials.Glow } });
    }

    /// <summary>Creates a wheel. Its local unit is the width of the tyre: x runs from the tyre's inner face to the outer one.</summary>
    private static SceneObject MakeWheel(CarSource source, CarPart part, bool left, string? kit)
    {
        var front = part == CarPart.FrontWheels;
        var wheel = source.Wheel(front, left, kit);
        float width = wheel.Tyre.Width, rim = wheel.Tyre.RimRadius / width;
        var locator = new SceneObject($"locator_wheel_{(front ? 'f' : 'r')}{(left ? 'l' : 'r')}")
        {
            Piece("Tire", wheel.Rubber, source.Materials.Trim),
            Piece("rim_stock", wheel.Rim, source.Materials.Rim),
            new SceneObject("rim_custom") { Transform = { LocalScale = new(1, rim, rim) } },
            Piece("drum", wheel.Disc, source.Materials.Trim),
            Piece("support_caliper", wheel.Caliper, source.Materials.Trim),
        };
        locator.Transform.LocalPosition = source.WheelMount(part, left);
        locator.Transform.LocalScale = new(width);
        if (left) locator.Transform.LocalEulerAngles = new(0, 180, 0);
        return locator;

        SceneObject Piece(string name, ModelMesh mesh, Material material) =>
            new(name) { new MeshRenderer { Mesh = mesh.ToMesh(name, new(width)), Material = material } };
    }

    /// <summary>Adds the flares of a lamp; the words in a flare's name select its look.</summary>
    private static void AddFlares(SceneObject body, Locator lamp)
    {
        var place = lamp.Name.StartsWith("front", StringComparison.Ordinal) ? "front_flare" : "rear_flare";
        if (body.Find(place + "_right_glow") is not null) return; // one on each side is enough
        body.Add(Place(place + "_right_glow", lamp.Position));
        body.Add(Place(place + "_left_glow", lamp.Position * new Vector3(-1, 1, 1)));
    }

    private static SceneObject Place(string name, Vector3 position) => new(name) { Transform = { LocalPosition = position } };
}
