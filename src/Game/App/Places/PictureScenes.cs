using System.Numerics;
using QVX.Presentation;
using QVX.Render;
using Vantra;

namespace QVX;

/// <summary>Scenes that are rendered to images in advance, for the screens that are shown before a scene is loaded.</summary>
internal static class PictureScenes
{
    [Address("Show/Pictures/Street")]
    private static SceneObject[] Street() => TitlePlace.Scene(asset: null);

    [Address("Show/Pictures/Loading/1")] private static SceneObject[] One() => Behind("duggan_maul", "tessik_nimbo", 152, 2.2f, 9);
    [Address("Show/Pictures/Loading/2")] private static SceneObject[] Two() => Behind("velletto_sparra", "korvo_lancet", 146, 3, 8.2f);
    [Address("Show/Pictures/Loading/3")] private static SceneObject[] Three() => Behind("xarion_null", "iskarne_umbrel", 160, 1.6f, 9.4f);
    [Address("Show/Pictures/Loading/4")] private static SceneObject[] Four() => Behind("mizara_kado", "selvane_aurel", 32, 2.4f, 9);
    [Address("Show/Pictures/Loading/5")] private static SceneObject[] Five() => Behind("stallard_hacksaw", "brannock_thresher", 24, 1.8f, 8.6f);
    [Address("Show/Pictures/Loading/6")] private static SceneObject[] Six() => Behind("kettra_boxen", "pomlo_tik", 140, 2.6f, 8.4f);

    /// <param name="fromNose">Direction of the camera in degrees from the car's nose, towards the edge of the road: the rival stands behind the car.</param>
    private static SceneObject[] Behind(string asset, string rival, float fromNose, float up, float distance)
    {
        const float x = 58;
        var camera = new Camera { Far = 1500, Near = .2f, FieldOfView = 30 };
        var place = new Vector3(x, 0, -StripPlan.Lane);
        var (turn, lift) = (Maths.ToRadians(fromNose), Maths.ToRadians(up));
        var direction = new Vector3(MathF.Cos(turn) * MathF.Cos(lift), MathF.Sin(lift), -MathF.Sin(turn) * MathF.Cos(lift));
        var scene = WorldScenes.Strip(camera, new SceneObject("lights") { LampTemplates.Setter() },
            new SceneObject("focus") { new DepthOfFieldEffect { StartDistance = distance + 3, StopDistance = distance + 14 } },
            Car(asset, place), Car(rival, new(x + 4, 0, StripPlan.Lane)));
        camera.Transform.Position = place with { Y = .7f } + direction * distance;
        camera.Transform.LookAt(place with { Y = .7f });
        return scene;
    }

    private static SceneObject Car(string asset, Vector3 place)
    {
        var car = new SceneObject(asset) { new ShownCar { Asset = asset } };
        car.Transform.SetPose(place, Rotation.Euler(0, 90, 0));
        return car;
    }
}
