using QVX.Render;
using Vantra;

namespace QVX.Presentation;

/// <summary>Pictures of the milestones of a new player's first evening.</summary>
internal static class LessonPictures
{
    /// <summary>The borrowed car, right after its first race.</summary>
    [Address("Show/Pictures/Lesson/Done")]
    private static SceneObject[] Done()
    {
        var camera = new Camera { Far = 1500, Near = .2f, FieldOfView = 24 };
        var scene = WorldScenes.Strip(camera, new SceneObject("lights") { LampTemplates.SetterWithGroundLights() }, Car("kettra_boxen", new(60, 0, -2.6f), -62));
        camera.Transform.Position = new(52.5f, 1.5f, 5.4f);
        camera.Transform.LookAt(new(60.2f, .95f, -2.2f));
        return scene;
    }

    /// <summary>The empty garage, behind the things that the shop offers to the new player.</summary>
    [Address("Show/Pictures/Lesson/Offer")]
    private static SceneObject[] Offer()
    {
        var camera = new Camera { Far = 200, Near = .2f, FieldOfView = 27 };
        var scene = WorldScenes.Garage(camera);
        camera.Transform.Position = new(-6.6f, 1.5f, 7.2f);
        camera.Transform.LookAt(new(0, .7f, 0));
        return scene;
    }

    private static SceneObject Car(string asset, System.Numerics.Vector3 place, float turn)
    {
        var car = new SceneObject(asset) { new ShownCar { Asset = asset } };
        car.Transform.SetPose(place, Rotation.Euler(0, turn, 0));
        return car;
    }
}
