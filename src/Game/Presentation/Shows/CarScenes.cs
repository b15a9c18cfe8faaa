using System.Numerics;
using QVX.Cloud.Shared.Data;
using QVX.Render;
using QVX.SerializationData.Balance.Impl;
using Vantra;

namespace QVX.Presentation;

/// <summary>Scenes in which people judge the cars.</summary>
internal static class CarScenes
{
    [Address("Show/Garage")]
    private static SceneObject[] Garage()
    {
        var camera = new Camera { FieldOfView = 27, Far = 200, Near = .2f };
        var scene = WorldScenes.Garage(camera,
            new SceneObject("lights") { LampTemplates.Setter() },
            new SceneObject("car") { new ShownCar { Asset = "selvane_aurel", Steer = .3f, Look = car => car.CustomMaterial(CustomizationVariant.A, CarPart.All) } });
        camera.Transform.Position = new(-6.6f, 1.7f, 7.85f);
        camera.Transform.LookAt(new(0, .62f, 0));
        return scene;
    }

    private static readonly string[] Cars =
    [
        "kettra_boxen", "ostrel_vixa", "pomlo_tik", "ravnik_skarn", "lorvane_estrin", "mizara_kado", "ohmera_lune", "selvane_aurel",
        "brannock_drover", "brannock_thresher", "duggan_maul", "stallard_hacksaw", "aldwyn_merle", "korvo_lancet", "tessik_nimbo",
        "velletto_sparra", "iskarne_umbrel", "maravel_orcan", "obrecht_kelvane", "xarion_null",
    ];

    [Address("Show/CarsFront")] private static SceneObject[] Front() => Sheet(5, [.. Cars.Select(car => new Shot(car, 40))]);
    [Address("Show/CarsRear")] private static SceneObject[] Rear() => Sheet(5, [.. Cars.Select(car => new Shot(car, 145, Rise: 11))]);

    [Address("Show/Launch")] private static SceneObject[] Launch() => Strip(new(-8.6f, 2, 1.2f), new(9.8f, .4f, .25f), fieldOfView: 52);
    [Address("Show/LaunchSide")] private static SceneObject[] LaunchSide() => Strip(new(3.4f, .75f, -4.9f), new(-.4f, .5f, 0), fieldOfView: 46);

    private static SceneObject[] Strip(Vector3 view, Vector3 aim, float fieldOfView)
    {
        var camera = new Camera { FieldOfView = fieldOfView, Far = 1500, Near = .2f };
        return WorldScenes.Strip(camera,
            new SceneObject("lights") { LampTemplates.Setter() },
            new SceneObject("race") { new LaunchShow { Assets = ["selvane_aurel", "brannock_thresher"], Camera = camera, View = view, Aim = aim } });
    }

    private static SceneObject[] Sheet(int columns, Shot[] shots) => [new("sheet") { new ContactSheet { Columns = columns, Shots = shots } }];
}
