using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>Scenes in which people judge the cars.</summary>
internal static class CarScenes
{
    [Address("Show/Garage")]
    private static SceneObject[] Garage()
    {
        var camera = new Camera { FieldOfView = 27, Far = 200, Near = .2f };
        var scene = WorldScenes.Garage(camera, new SceneObject("car") { new ShownCar { Asset = "mizara_kado", Steer = .3f } });
        camera.Transform.Position = new(-6.6f, 1.7f, 7.85f);
        camera.Transform.LookAt(new(0, .62f, 0));
        return scene;
    }
}
