using System.Numerics;
using QVX.Cloud.Shared.Data;
using QVX.Customizer;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Presentation;

/// <summary>Scenes for judging how the cars look.</summary>
internal static class CarScenes
{
    [Address("Show/Garage")]
    private static SceneObject[] Garage() => InGarage("selvane_aurel", car => car.CustomMaterial(CustomizationVariant.A, CarPart.All));

    /// <summary>"Show/Garage/mizara_kado" is one car as players see theirs.</summary>
    [AddressFamily("Show/Garage/")]
    private static SceneObject? OneCarInGarage(string address)
    {
        if (address.Split('/') is not [_, _, var asset] || !Assets.Exists("cars/" + asset)) return null;
        var garage = new SceneObject("garage");
        foreach (var root in InGarage(asset)) garage.Add(root);
        return garage;
    }

    private static SceneObject[] InGarage(string asset, Action<CarBuilder>? look = null)
    {
        var camera = new Camera { Far = 200, Near = .2f };
        return WorldScenes.Garage(camera, GarageViews.Rig(camera, "None"),
            new SceneObject("lights") { LampTemplates.Setter() },
            new SceneObject("car") { new ShownCar { Asset = asset, Steer = .3f, Look = look } });
    }

    private static string[] Cars => Assets.NamesIn("cars");

    [Address("Show/CarsFront")] private static SceneObject[] Front() => Sheet(5, [.. Cars.Select(car => new Shot(car, 40))]);
    [Address("Show/CarsRear")] private static SceneObject[] Rear() => Sheet(5, [.. Cars.Select(car => new Shot(car, 145, Rise: 11))]);

    /// <summary>Silhouettes only: every car must be recognisable by its own.</summary>
    [Address("Show/CarsAsShapes")]
    private static SceneObject[] Shapes() => [new("sheet") { new ScreenshotArray { Columns = 4, Backdrop = new(0, 1, 0), Shots =
    [
        .. Cars.Select(car => new Shot(car, 90, Rise: 1, FieldOfView: 25, Look: look => look.CustomPaint(PaintFinishType.MATTE).CustomColor(Color.Black))),
    ] } }];

    /// <summary>One car in all finishes, in four rims, and with each body kit.</summary>
    [Address("Show/Looks")]
    private static SceneObject[] Looks()
    {
        const string car = "selvane_aurel";
        return Sheet(4,
        [
            Painted(PaintFinishType.GLOSS, "#B5121B"), Painted(PaintFinishType.METALLIC, "#2450E0"), Painted(PaintFinishType.MATTE, "#3A4048"),
            Painted(PaintFinishType.PEARL, "#2B8F6F"), Painted(PaintFinishType.CARBON_GLOSS, "#7A7F88"), Painted(PaintFinishType.NORMAL, "#B6FF1A"),
            Painted(PaintFinishType.PIXEL, "#7C8A5A"), new(car, 40),
            Rims("mesh_12"), Rims("y_7"), Rims("dish_5"), Rims("turbine_12"),
            Kit(CustomizationVariant.A), Kit(CustomizationVariant.B), Kit(CustomizationVariant.B, turn: 145), Kit(CustomizationVariant.C, turn: 145),
        ]);

        static Shot Painted(PaintFinishType finish, string color) =>
            new(car, 40, Look: look => look.CustomPaint(finish).CustomColor(Color.Parse(color)));

        static Shot Rims(string rim) => new(car, 70, Rise: 5, FieldOfView: 17, Look: look => look.CustomRim(rim));

        static Shot Kit(CustomizationVariant variant, float turn = 40) => new(car, turn, Rise: 11, Look: look =>
        {
            foreach (var part in CarCustomizer.EnumsCarParts) look.CustomPart(part, variant);
        });
    }

    /// <summary>A number and a stripe on each side, in a colour or as a picture.</summary>
    [Address("Show/Decals")]
    private static SceneObject[] Decals()
    {
        var (number, flash) = (DecalSamples.Number("27"), DecalSamples.Flash());
        return Sheet(2, [Shot(40), Shot(-40), Shot(90, rise: 3), Shot(20, rise: 60)]);

        Shot Shot(float turn, float rise = 8) => new("selvane_aurel", turn, rise, FieldOfView: 16.5f, Look: car => car
            .CustomDecal(DecalView.LEFT, flash, new(.5f, .3f), 1.6f, color: Color.Parse("#C6FF3D")).CustomDecal(DecalView.LEFT, number, new(.52f, .31f), .3f)
            .CustomDecal(DecalView.RIGHT, flash, new(.5f, .3f), 1.6f, flipped: true, color: Color.Parse("#C6FF3D")).CustomDecal(DecalView.RIGHT, number, new(.48f, .31f), .3f)
            .CustomDecal(DecalView.TOP, number, new(.2f, .5f), .35f, angle: -90));
    }

    [Address("Show/Underglow")]
    private static SceneObject[] Underglow()
    {
        var camera = new Camera { FieldOfView = 30, Far = 1500, Near = .2f };
        var car = new SceneObject("car")
        {
            new ShownCar { Asset = "mizara_kado", Look = car => car.CustomMaterial(CustomizationVariant.D, CarPart.All).CustomUnderglow(Color.Parse("#22FF66")) },
        };
        car.Transform.LocalPosition = new(30, 0, -StripPlan.Lane);
        car.Transform.LocalEulerAngles = new(0, 90, 0);
        var scene = WorldScenes.Strip(camera, new SceneObject("lights") { LampTemplates.Setter() }, car);
        camera.Transform.Position = new(37, 1.3f, -6.6f);
        camera.Transform.LookAt(new(30.2f, .45f, -2));
        return scene;
    }

    [Address("Show/Launch")] private static SceneObject[] Launch() => Strip(new(-8.6f, 2, 1.2f), new(9.8f, .4f, .25f), fieldOfView: 52);
    [Address("Show/LaunchSide")] private static SceneObject[] LaunchSide() => Strip(new(3.4f, .75f, -4.9f), new(-.4f, .5f, 0), fieldOfView: 46);

    private static SceneObject[] Strip(Vector3 view, Vector3 aim, float fieldOfView)
    {
        var camera = new Camera { FieldOfView = fieldOfView, Far = 1500, Near = .2f };
        return WorldScenes.Strip(camera,
            new SceneObject("lights") { LampTemplates.Setter() },
            new SceneObject("race") { new LaunchShow { Assets = ["selvane_aurel", "brannock_thresher"], Camera = camera, View = view, Aim = aim } });
    }

    private static SceneObject[] Sheet(int columns, Shot[] shots) => [new("sheet") { new ScreenshotArray { Columns = columns, Shots = shots } }];
}
