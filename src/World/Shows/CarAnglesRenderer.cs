using System.Numerics;
using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>Scenes that show one car from a choice of angles.</summary>
internal static class CarAnglesRenderer
{
    /// <summary>"Show/Car/mizara_kado" is one car in the studio, from all sides.</summary>
    [AddressFamily("Show/Car/")]
    private static SceneObject? OneCar(string address) =>
        address.Split('/') is [_, _, var car] && Assets.Exists("cars/" + car)
            ? new("sheet") { new ScreenshotArray { Columns = 2, Shots =
            [
                new(car, 40, FieldOfView: 16.5f), new(car, 145, Rise: 11, FieldOfView: 16.5f),
                new(car, 90, Rise: 3, FieldOfView: 16.5f), new(car, 0, Rise: 1, FieldOfView: 12),
            ] } }
            : null;

    /// <summary>"Show/Night/mizara_kado/200" is one car on the strip, seen from that many degrees round it; 0 is its nose.</summary>
    [AddressFamily("Show/Night/")]
    private static SceneObject? OneCarAtNight(string address)
    {
        if (address.Split('/') is not [_, _, var asset, var degrees] || !int.TryParse(degrees, out var turn) || !Assets.Exists("cars/" + asset))
            return null;
        var camera = new Camera { FieldOfView = 27, Far = 1500, Near = .2f };
        var car = new SceneObject("car") { new ShownCar { Asset = asset } };
        var place = new Vector3(30, 0, -StripPlan.Lane);
        car.Transform.SetPose(place, Rotation.Euler(0, 90, 0));
        var night = new SceneObject("night");
        foreach (var root in WorldScenes.Strip(camera, new SceneObject("lights") { LampTemplates.Setter() }, car)) night.Add(root);
        var (sin, cos) = MathF.SinCos(Maths.ToRadians(turn));
        camera.Transform.Position = place + new Vector3(8 * cos, 1.5f, -8 * sin);
        camera.Transform.LookAt(place + new Vector3(0, .55f, 0));
        return night;
    }
}
